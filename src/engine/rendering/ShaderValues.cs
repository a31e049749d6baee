/*
 * Stores floats and colours as Vector4s in one dictionary shared with vectors, and textures in
 * another, so the last numeric Set under a name wins whichever overload made it.
 */
using System.Numerics;

namespace Engine;

/// <summary>Named shader uniforms: floats, vectors, colours and textures. An unset value reads as zero.</summary>
public class ShaderValues : EngineObject
{
    readonly Dictionary<string, Vector4> _vectors = [];
    readonly Dictionary<string, Texture> _textures = [];

    public IReadOnlyDictionary<string, Vector4> Vectors => _vectors;

    /// <summary>
    /// Reads only X, so a name last set to a colour yields its red channel.
    /// </summary>
    public float GetFloat(string name) => GetVector(name).X;

    public void Set(string name, float value) => _vectors[name] = new Vector4(value, 0, 0, 0);

    public Vector4 GetVector(string name) => _vectors.GetValueOrDefault(name);

    public void Set(string name, Vector4 value) => _vectors[name] = value;

    public Color GetColor(string name)
    {
        var value = GetVector(name);
        return new Color(value.X, value.Y, value.Z, value.W);
    }

    public void Set(string name, Color value) => _vectors[name] = new Vector4(value.R, value.G, value.B, value.A);

    /// <summary>
    /// Unlike the numeric getters, this returns null for an unset name.
    /// </summary>
    public Texture? GetTexture(string name) => _textures.GetValueOrDefault(name);

    public void Set(string name, Texture value) => _textures[name] = value;

    /// <summary>
    /// Merges rather than replaces: names in both take the other's value, and names only here stay.
    /// </summary>
    protected void CopyValuesFrom(ShaderValues other)
    {
        foreach (var (name, value) in other._vectors)
            _vectors[name] = value;
        foreach (var (name, value) in other._textures)
            _textures[name] = value;
    }
}
