namespace Gloamhold;

/// <summary>The player's settings for this machine, such as picture, sound and language. Each change is saved at once.</summary>
public sealed class DeviceSettings(Preferences preferences)
{
    const string GraphicKey = "Graphic", ScaleKey = "p_screenRate", SoundOffKey = "GameSoundOffFlag", MusicOffKey = "GameMusicOffFlag", LanguageKey = "Language", FillsScreenKey = "FillsScreen", NoRemindersKey = "NoReminders", StartedKey = "Started";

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
            Store(GraphicKey, value.Name);
        }
    }

    /// <summary>True if snow, steam and the like are shown. Only the best picture quality has them.</summary>
    public bool HasWeather => Quality.Name == Quality.Fantastic.Name;

    public bool SoundOn
    {
        get => preferences.Get(SoundOffKey, 0) == 0;
        set => Store(SoundOffKey, value ? 0 : 1);
    }

    public bool MusicOn
    {
        get => preferences.Get(MusicOffKey, 0) == 0;
        set => Store(MusicOffKey, value ? 0 : 1);
    }

    public bool FillsScreen
    {
        get => preferences.Get(FillsScreenKey, false);
        set => Store(FillsScreenKey, value);
    }

    /// <summary>True if the game may send notifications while the player looks at another program.</summary>
    public bool RemindersOn
    {
        get => !preferences.Get(NoRemindersKey, false);
        set => Store(NoRemindersKey, !value);
    }

    /// <summary>The language of the texts. Until the player chooses one, it follows the system.</summary>
    public Language Language
    {
        get => preferences.Get(LanguageKey, 0) is var code && Enum.IsDefined((Language)code) ? (Language)code : SystemLanguage.Find();
        set => Store(LanguageKey, (int)value);
    }

    /// <summary>True until somebody has played on this machine.</summary>
    public bool IsFirstStart
    {
        get => !preferences.Has(StartedKey);
        set
        {
            if (value)
                preferences.Delete(StartedKey);
            else
                Store(StartedKey, true);
        }
    }

    void Store(string key, System.Text.Json.Nodes.JsonNode value)
    {
        preferences.Set(key, value);
        preferences.Save();
        Changed?.Invoke();
    }
}
