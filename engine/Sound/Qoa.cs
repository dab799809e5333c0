using System.Buffers.Binary;

namespace Gloamhold.Engine;

/// <summary>
/// Compresses 48 kHz stereo sound to a fifth of its size, in the QOA format. Each sample is predicted from the four before it, and only
/// the error of the prediction is stored. A file is a series of blocks that can be decoded one by one. A block consists of slices:
/// 20 samples of one channel in 64 bits, four for the scale of their errors and three for each error.
/// </summary>
public static class Qoa
{
    public const int SampleRate = 48000;

    /// <summary>The number of samples in a block for each stereo channel. The last block may have fewer.</summary>
    public const int BlockLength = SliceLength * SlicesInBlock;

    const int StereoChannels = 2, SliceLength = 20, SlicesInBlock = 256, SliceSize = sizeof(ulong);
    const int HeadSize = 8, BlockHeadSize = 8 + StereoChannels * Predictor.Size; // the 8 bytes of BlockHead, and a predictor for each channel
    const uint Signature = 0x716F6166; // "qoaf"

    static readonly int[] _scales = [.. Enumerable.Range(1, 16).Select(i => (int)Math.Round(Math.Pow(i, 2.75)))];

    /// <summary>For each scale, the prediction errors that the eight codes stand for.</summary>
    static readonly int[][] _errors = [.. _scales.Select(scale => GetErrors(scale))];

    /// <summary>Compresses samples that alternate between left and right.</summary>
    public static byte[] Pack(ReadOnlySpan<short> samples)
    {
        int length = samples.Length / StereoChannels, slices = (length + SliceLength - 1) / SliceLength;
        int blocks = (length + BlockLength - 1) / BlockLength;
        byte[] file = new byte[HeadSize + blocks * BlockHeadSize + slices * StereoChannels * SliceSize];
        BinaryPrimitives.WriteUInt32BigEndian(file, Signature);
        BinaryPrimitives.WriteUInt32BigEndian(file.AsSpan(4), (uint)length);

        Span<Predictor> predictors = length > 0 ? [Predictor.From(samples[0]), Predictor.From(samples[1])] : []; // if they started from silence, a loop would click
        Span<int> scales = stackalloc int[StereoChannels];
        var to = file.AsSpan(HeadSize);
        for (int from = 0; from < length; from += BlockLength)
        {
            var block = samples[(from * StereoChannels)..Math.Min(samples.Length, (from + BlockLength) * StereoChannels)];
            to = to[PackBlock(block, to, predictors, scales)..];
        }
        return file;
    }

    /// <summary>Returns the number of samples for each stereo channel, or 0 if the file is incomplete or not made by <see cref="Pack"/>.</summary>
    public static int Length(ReadOnlySpan<byte> file)
    {
        if (file.Length < HeadSize || BinaryPrimitives.ReadUInt32BigEndian(file) != Signature)
            return 0;
        long length = BinaryPrimitives.ReadUInt32BigEndian(file[4..]), at = HeadSize;
        for (long left = length; left > 0; left -= BlockLength)
        {
            int here = (int)Math.Min(left, BlockLength), size = BlockSize(here);
            if (at + size > file.Length || BinaryPrimitives.ReadUInt64BigEndian(file[(int)at..]) != BlockHead(here))
                return 0;
            at += size;
        }
        return (int)length;
    }

    /// <summary>Decodes one block and returns its number of samples for each stereo channel. <see cref="Length"/> must have accepted the file.</summary>
    public static int Unpack(ReadOnlySpan<byte> file, int block, Span<short> samples)
    {
        var from = file[(HeadSize + block * BlockSize(BlockLength))..];
        int length = BinaryPrimitives.ReadUInt16BigEndian(from[4..]);
        for (int channel = 0; channel < StereoChannels; channel++)
        {
            var predictor = Predictor.Read(from[(8 + channel * Predictor.Size)..]);
            for (int at = 0, slice = channel; at < length; at += SliceLength, slice += StereoChannels)
            {
                ulong bits = BinaryPrimitives.ReadUInt64BigEndian(from[(BlockHeadSize + slice * SliceSize)..]);
                int[] errors = _errors[bits >> 60];
                bits <<= 4;
                int end = Math.Min(at + SliceLength, length);
                for (int i = at; i < end; i++, bits <<= 3)
                    samples[i * StereoChannels + channel] = predictor.Add(errors[bits >> 61]);
            }
        }
        return length;
    }

    static int PackBlock(ReadOnlySpan<short> samples, Span<byte> to, Span<Predictor> predictors, Span<int> scales)
    {
        int length = samples.Length / StereoChannels;
        BinaryPrimitives.WriteUInt64BigEndian(to, BlockHead(length));
        for (int channel = 0; channel < StereoChannels; channel++)
            predictors[channel].Write(to[(8 + channel * Predictor.Size)..]);
        int at = BlockHeadSize;
        for (int from = 0; from < length; from += SliceLength)
            for (int channel = 0; channel < StereoChannels; channel++)
            {
                var slice = samples[(from * StereoChannels)..(Math.Min(from + SliceLength, length) * StereoChannels)];
                BinaryPrimitives.WriteUInt64BigEndian(to[at..], PackSlice(slice, channel, ref predictors[channel], ref scales[channel]));
                at += SliceSize;
            }
        return at;
    }

    /// <summary>Encodes a slice with the scale that fits best. The scale of the slice before is tried first, because it is the likeliest.</summary>
    static ulong PackSlice(ReadOnlySpan<short> samples, int channel, ref Predictor predictor, ref int scale)
    {
        ulong best = 0;
        long least = long.MaxValue;
        Predictor start = predictor;
        int firstScale = scale;
        for (int i = 0; i < _scales.Length; i++)
        {
            int triedScale = (firstScale + i) % _scales.Length;
            var triedPredictor = start;
            ulong bits = (ulong)triedScale;
            long error = 0;
            for (int at = channel; at < samples.Length && error < least; at += StereoChannels)
            {
                int code = Code(samples[at] - triedPredictor.Next, _scales[triedScale]);
                long off = samples[at] - triedPredictor.Add(_errors[triedScale][code]);
                error += off * off + triedPredictor.WeightPenalty;
                bits = bits << 3 | (uint)code;
            }
            if (error < least)
                (least, best, predictor, scale) = (error, bits, triedPredictor, triedScale);
        }
        return best << 3 * (SliceLength - samples.Length / StereoChannels);
    }

    static int[] GetErrors(int scale) =>
        [.. new[] { .75, -.75, 2.5, -2.5, 4.5, -4.5, 7, -7 }.Select(share => (int)Math.Round(share * scale, MidpointRounding.AwayFromZero))];

    /// <summary>Returns the code for the nearest prediction error. Even codes are positive errors, odd ones negative; higher codes are larger errors. The limits lie halfway between the errors of <see cref="GetErrors"/>.</summary>
    static int Code(int error, int scale)
    {
        int size = 8 * Math.Abs(error), signBit = error < 0 ? 1 : 0;
        return signBit + (size < 13 * scale ? 0 : size < 28 * scale ? 2 : size < 46 * scale ? 4 : 6);
    }

    static int BlockSize(int length) => BlockHeadSize + (length + SliceLength - 1) / SliceLength * StereoChannels * SliceSize;

    static ulong BlockHead(int length) => (ulong)StereoChannels << 56 | (ulong)SampleRate << 32 | (ulong)length << 16 | (uint)BlockSize(length);

    /// <summary>Predicts the next sample from the last four, and learns from each error.</summary>
    struct Predictor
    {
        public const int Size = 16;

        int _past1, _past2, _past3, _past4;
        int _weight1, _weight2, _weight3, _weight4;

        public readonly int Next => (_past1 * _weight1 + _past2 * _weight2 + _past3 * _weight3 + _past4 * _weight4) >> 13;

        /// <summary>A penalty that grows when the weights come close to what 16 bits can hold.</summary>
        public readonly long WeightPenalty
        {
            get
            {
                long over = ((_weight1 * _weight1 + _weight2 * _weight2 + _weight3 * _weight3 + _weight4 * _weight4) >> 18) - 0x8ff;
                return over > 0 ? over * over : 0;
            }
        }

        /// <summary>Corrects the prediction by its error, learns from that, and returns the sample.</summary>
        public short Add(int error)
        {
            short sample = (short)Math.Clamp(Next + error, short.MinValue, short.MaxValue);
            int lesson = error >> 4;
            _weight1 += _past1 < 0 ? -lesson : lesson;
            _weight2 += _past2 < 0 ? -lesson : lesson;
            _weight3 += _past3 < 0 ? -lesson : lesson;
            _weight4 += _past4 < 0 ? -lesson : lesson;
            (_past1, _past2, _past3, _past4) = (_past2, _past3, _past4, sample);
            return sample;
        }

        /// <summary>Returns a predictor that assumes that the samples before the first were equal to it, and that the sound goes on in a straight line.</summary>
        public static Predictor From(short first) => new()
        {
            _past1 = first,
            _past2 = first,
            _past3 = first,
            _past4 = first,
            _weight3 = -(1 << 13),
            _weight4 = 1 << 14,
        };

        public static Predictor Read(ReadOnlySpan<byte> from) => new()
        {
            _past1 = BinaryPrimitives.ReadInt16BigEndian(from),
            _past2 = BinaryPrimitives.ReadInt16BigEndian(from[2..]),
            _past3 = BinaryPrimitives.ReadInt16BigEndian(from[4..]),
            _past4 = BinaryPrimitives.ReadInt16BigEndian(from[6..]),
            _weight1 = BinaryPrimitives.ReadInt16BigEndian(from[8..]),
            _weight2 = BinaryPrimitives.ReadInt16BigEndian(from[10..]),
            _weight3 = BinaryPrimitives.ReadInt16BigEndian(from[12..]),
            _weight4 = BinaryPrimitives.ReadInt16BigEndian(from[14..]),
        };

        public readonly void Write(Span<byte> to)
        {
            ReadOnlySpan<int> all = [_past1, _past2, _past3, _past4, _weight1, _weight2, _weight3, _weight4];
            for (int i = 0; i < all.Length; i++)
                BinaryPrimitives.WriteInt16BigEndian(to[(2 * i)..], (short)all[i]);
        }
    }
}
