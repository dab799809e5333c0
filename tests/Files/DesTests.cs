/*
 * Compares the game's own DES with the platform's in CBC mode, with the key also used as the
 * starting block, and checks that bad input is refused.
 */
using System.Security.Cryptography;

namespace Gloamhold.Tests;

public class DesTests
{
    [Fact]
    public void The_cipher_works_like_standard_DES()
    {
        var chance = new Random(1);
        // Lengths from 0 to 39 cover empty data, whole blocks of 8 bytes and every partial block.
        for (int length = 0; length < 40; length++)
        {
            byte[] data = new byte[length], key = new byte[8];
            chance.NextBytes(data);
            chance.NextBytes(key);
            byte[] hidden = Des.Encrypt(data, key);
            Assert.Equal(data, Des.Decrypt(hidden, key));
            using var known = DES.Create();
            known.Key = key;
            Assert.Equal(known.EncryptCbc(data, key), hidden);
        }
        // Seven bytes are not a whole block.
        Assert.Throws<CryptographicException>(() => Des.Decrypt(new byte[7], new byte[8]));
        Assert.Throws<CryptographicException>(() => Des.Decrypt(Des.Encrypt("a hero"u8, "12345678"u8), "12x45678"u8));
    }
}
