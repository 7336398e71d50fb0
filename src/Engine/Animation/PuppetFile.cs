/*
 * Stores a puppet as a plain sequence of values without field names, so Write and Read must agree
 * on order and types. Write begins with the shape, but Read expects a picture sheet before it, so
 * the sheet has to precede Write's output in the file. Clips are kept as text and parsed only on
 * reading.
 */
using Engine.Assets;

namespace Engine.Animation;

/// <summary>The file format of a built puppet: the pictures of its parts, its joints and the source text of its clips.</summary>
public static class PuppetFile
{
    /// <param name="clips">Texts of its clip files, in their order.</param>
    public static void Write(BinaryWriter file, PuppetShape shape, IReadOnlyList<string> clips)
    {
        file.Write(shape.Name);
        file.Write(shape.Size, shape.Box.Left, shape.Box.Top, shape.Box.Right, shape.Box.Bottom);
        file.Write(shape.Hit.X, shape.Hit.Y, shape.Hand.X, shape.Hand.Y, shape.Top.X, shape.Top.Y);
        // Joined by spaces and split again by Read, so a clip name containing a space would come
        // back as two.
        file.Write(string.Join(' ', shape.Rests));
        file.Write(shape.Effect != null);
        if (shape.Effect is { } effect)
        {
            file.Write(effect.Spot);
            file.Write(effect.IsBehind);
        }

        // Parent, Leg and Shin are positions in this list, so its order must survive.
        file.Write(shape.Parts.Count);
        foreach (var part in shape.Parts)
        {
            file.Write(part.Name);
            file.Write(part.Parent, part.Leg, part.Shin);
            file.Write(part.Pivot.X, part.Pivot.Y, part.Tip.X, part.Tip.Y, part.LagSeconds, part.Steady);
        }

        file.Write(clips.Count);
        foreach (var text in clips)
        {
            file.Write(text);
        }
    }

    /// <exception cref="IOException">The file is broken.</exception>
    public static Puppet Read(BinaryReader file, string path, Action<string> report)
    {
        var pictures = PictureSheet.Read(file, path, report);
        // Arguments are evaluated from left to right, which makes their order here the order of
        // the file.
        var shape = new PuppetShape(
            file.ReadString(), file.ReadSingle(), file.ReadRect(), file.ReadPoint(), file.ReadPoint(), file.ReadPoint(), file.ReadString().Split(' '),
            file.ReadBoolean() ? new EffectPlace(file.ReadString(), file.ReadBoolean()) : null,
            [.. Enumerable.Range(0, file.ReadCount(bytesEach: 12)).Select(_ => ReadPart(file))]);
        // One reader takes all the texts, in the order written, and collects their clips.
        var clips = new ClipReader();
        for (var count = file.ReadInt32(); count > 0; count--)
        {
            clips.Read(file.ReadString());
        }

        return new Puppet(shape, pictures, clips.Clips);
    }

    private static PuppetPart ReadPart(BinaryReader file)
    {
        var name = file.ReadString();
        // Read into locals because the file has leg and shin before the points, while the
        // constructor takes them last.
        var (parent, leg, shin) = (file.ReadInt32(), file.ReadInt32(), file.ReadInt32());
        return new PuppetPart(name, parent, file.ReadPoint(), file.ReadPoint(), file.ReadSingle(), file.ReadSingle(), leg, shin);
    }
}
