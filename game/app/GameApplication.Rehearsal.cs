using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// All code is slowest when it runs for the first time. So a stand-in hero plays typical scenes behind the title, one per frame, and later no frame has to wait.
public sealed partial class GameApplication
{
    /// <summary>Paints the letters on another thread, and begins to play the scenes. Called at the title, where there is time for it.</summary>
    public void Rehearse()
    {
        PaintLetters();
        Texts.Changed += PaintLetters;
        Scene.Root.Run(PlayScenes());

        void PaintLetters() => Scene.RunInBackground(() => Canvas.TextLayouter.PaintCommonLetters(Canvas.Styles, Texts.Language));
    }

    IEnumerator<Wait> PlayScenes()
    {
        foreach (var scene in (Action<Expedition>[])[ShowLayer, Fight, Loot, ComeHome, Dress])
        {
            yield return Wait.Frame;
            if (Run is not null)
                yield break; // the real hero is already on a layer
            PlayScene(scene);
        }

        void ShowLayer(Expedition run)
        {
            Windows.Refresh(Windows.Of<uiGame>());
            var view = new LayerView(run);
            new Node("layer", run.Node).Add(view);
            view.ShowKnown();
            run.Pack();
        }

        void Fight(Expedition run)
        {
            run.Map.OnEnter(GetPlayer()!, run.Map.Blocks.First(static block => block.IsGuarded), bRealEnter: false);
            GetPlayer()!.OnKillTarget(run.Fight!.Monsters[0]);
        }

        void Loot(Expedition run)
        {
            ShowLayer(run);
            foreach (var kind in (ReadOnlySpan<eBlockFuncType>)[eBFTypeDropThing, eBFTypeMoneyBag])
                if (run.Map.Blocks.FirstOrDefault(block => block.Kind == kind) is { } thing)
                    run.Map.OnEnter(GetPlayer()!, thing, bRealEnter: true);
        }

        void ComeHome(Expedition run)
        {
            GetPlayer()!.SetMaxMapLev(run.Map.Layer + 1); // opens more of the town, so that the code of more buttons runs
            Windows.Refresh(Windows.Of<uiHome>());
        }

        void Dress(Expedition run) => Windows.Of<uiDoorman>().Rehearse();
    }

    /// <summary>Lets a stand-in hero play a scene on the first layer, without sound. Restores everything afterwards.</summary>
    void PlayScene(Action<Expedition> scene)
    {
        var (hero, notifications) = (Data.Hero, Windows.Of<uiNotify>().Node);
        bool showedNotifications = notifications.Active;
        var node = new Node("rehearsal", Scene.Root);
        (Sound.SoundOn, notifications.Active) = (false, false);
        try
        {
            Data.Hero = new();
            Data.Hero.Create(null);
            var map = new GameMap(layer: 1, earlierEntries: 0);
            map.ChooseMeeting();
            Run = node.Add(new Expedition(Data.Hero, map, map.Start));
            scene(Run);
            Run.End();
        }
        finally
        {
            (Run, Data.Hero, notifications.Active) = (null, hero, showedNotifications);
            node.Destroy();
            Numbers?.Clear();
            Windows.Changed();
            Sound.Effects.Stop();
            Sound.Interface.Stop();
            Sound.SoundOn = Settings.SoundOn;
        }
    }
}
