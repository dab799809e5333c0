namespace Gloamhold;

/// <summary>What the player chose for this machine: picture, sound, language. Each choice is kept at once.</summary>
public sealed class DeviceSettings(Preferences preferences)
{
    const string GraphicKey = "Graphic", ScaleKey = "p_screenRate", SoundOffKey = "GameSoundOffFlag", MusicOffKey = "GameMusicOffFlag", LanguageKey = "Language", FillsScreenKey = "FillsScreen", ForgetsKey = "NoReminders", StartedKey = "Started";

    /// <summary>Something is no longer what it was.</summary>
    public event Action? Changed;

    public Quality Quality
    {
        get
        {
            var quality = Quality.Named(preferences.Get(GraphicKey, Quality.Fantastic.Name));
            float scale = preferences.Get(ScaleKey, 0) / 100f;
            return scale is >= Quality.LeastScale and <= 1 ? quality with { Scale = scale } : quality;
        }
        set
        {
            preferences.Set(ScaleKey, (int)MathF.Round(value.Scale * 100));
            Keep(GraphicKey, value.Name);
        }
    }

    /// <summary>Snow, steam and the like are in the air, as only in the finest picture.</summary>
    public bool HasWeather => Quality.Name == Quality.Fantastic.Name;

    public bool SoundOn
    {
        get => preferences.Get(SoundOffKey, 0) == 0;
        set => Keep(SoundOffKey, value ? 0 : 1);
    }

    public bool MusicOn
    {
        get => preferences.Get(MusicOffKey, 0) == 0;
        set => Keep(MusicOffKey, value ? 0 : 1);
    }

    public bool FillsScreen
    {
        get => preferences.Get(FillsScreenKey, false);
        set => Keep(FillsScreenKey, value);
    }

    /// <summary>The player's system may tell him of the game while he looks elsewhere.</summary>
    public bool Reminds
    {
        get => !preferences.Get(ForgetsKey, false);
        set => Keep(ForgetsKey, !value);
    }

    /// <summary>At first the system's own, if the game speaks it.</summary>
    public Language Language
    {
        get => preferences.Get(LanguageKey, 0) is var code && Enum.IsDefined((Language)code) ? (Language)code : SystemLanguage.Find();
        set => Keep(LanguageKey, (int)value);
    }

    /// <summary>Nobody has played here yet.</summary>
    public bool FirstStart
    {
        get => !preferences.Has(StartedKey);
        set
        {
            if (value)
                preferences.Delete(StartedKey);
            else
                Keep(StartedKey, true);
        }
    }

    void Keep(string key, System.Text.Json.Nodes.JsonNode value)
    {
        preferences.Set(key, value);
        preferences.Save();
        Changed?.Invoke();
    }
}
