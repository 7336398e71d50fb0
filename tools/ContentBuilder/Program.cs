/*
 * Runs one of three jobs by its arguments: renewing the reference page, writing the licences, or
 * building the content with every step found in the assembly, where the exit code 1 reports
 * failure.
 */
using ContentBuilder;
using ContentBuilder.Licences;
using ContentBuilder.Reference;

if (args is ["reference"])
{
    File.WriteAllText(ReferencePage.PathIn("."), ReferencePage.Generate("."));
    return 0;
}

if (args is ["licences", var file, var home, var packageFolders, .. var packages])
{
    File.WriteAllText(file, LicenceFile.Generate(home, packageFolders.Split(';'), packages));
    return 0;
}

var (project, target) = (args[0], args[1]);
// Also creates the parent folder that the lock file needs; without it `Lock` would retry forever,
// since a missing folder is an `IOException` too.
Directory.CreateDirectory(target);

// Two builds may run concurrently: an editor's, and one by hand.
using var oneAtATime = await Lock(target + ".lock");

var steps = typeof(Builder).Assembly.GetTypes()
    .Where(type => type.IsAssignableTo(typeof(IContentStep)) && !type.IsAbstract)
    .Select(type => (IContentStep)Activator.CreateInstance(type)!)
    .ToList();
return new Builder(project, target).Run(steps) ? 0 : 1;

static async Task<FileStream> Lock(string path)
{
    while (true)
    {
        try
        {
            return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException)
        {
            await Task.Delay(100);
        }
    }
}
