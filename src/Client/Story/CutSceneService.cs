/*
 * Calls the callback at once, before StartCutScene returns and whatever the id, while Services
 * exposes the injected services together as one tuple.
 */
using Client.Explorer;
using Client.Framework.Windows;
using Client.Services;
using Engine.Loop;
using RiziVuder.Logic;

namespace Client.Story;

/// <summary>Plays a cut-scene frame by frame.</summary>
public sealed class CutSceneService(
    IGuiService gui, IClientLogicContext logic, SelectionService selection, IVideoService video, IAudioService audio, ExplorerFacade explorer, GameLoop loop)
{
    public object Services => (gui, logic, selection, video, audio, explorer, loop);

    public void StartCutScene(int id, Action callback) => callback();
}
