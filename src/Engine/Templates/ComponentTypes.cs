using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using Engine.Objects;

namespace Engine.Templates;

/// <summary>Finds component types by name. It loads only the types that are asked for: loading all of them would delay the start.</summary>
internal sealed class ComponentTypes
{
    private readonly Dictionary<string, List<Candidate>> _candidates = [];
    private readonly Dictionary<string, Type?> _found = [];

    public unsafe void Add(Assembly assembly)
    {
        if (!assembly.TryGetRawMetadata(out var blob, out var length))
        {
            throw new ArgumentException($"The metadata of {assembly.FullName} cannot be read", nameof(assembly));
        }

        var metadata = new MetadataReader(blob, length);
        foreach (var handle in metadata.TypeDefinitions)
        {
            var name = metadata.GetString(metadata.GetTypeDefinition(handle).Name);
            if (!_candidates.TryGetValue(name, out var list))
            {
                _candidates[name] = list = [];
            }

            list.Add(new Candidate(assembly.ManifestModule, MetadataTokens.GetToken(handle)));
        }

        _found.Clear();
    }

    /// <summary>Returns null if no component has this name, or if several have it and it is not a full name.</summary>
    public Type? Find(string name)
    {
        if (!_found.TryGetValue(name, out var found))
        {
            var types = (_candidates.GetValueOrDefault(name[(name.LastIndexOf('.') + 1)..]) ?? [])
                .ConvertAll(candidate => candidate.Module.ResolveType(candidate.Token))
                .FindAll(type => !type.IsAbstract && type.IsSubclassOf(typeof(Component)) && (type.Name == name || type.FullName == name));
            _found[name] = found = types is [var only] ? only : null;
        }

        return found;
    }

    private sealed record Candidate(Module Module, int Token);
}
