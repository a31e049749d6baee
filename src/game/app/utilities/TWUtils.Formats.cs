using System.Text;
using System.Xml;
using System.Xml.Linq;

namespace Tarnwick.Utils;

public static partial class TWUtils
{
    /// <summary>Writes a document with a tab for each level, and CR LF at the end of each line.</summary>
    public static string BeautifyXML(XDocument document)
    {
        var settings = new XmlWriterSettings
        {
            Indent = true,
            IndentChars = "\t",
            NewLineChars = "\r\n",
            Encoding = new UTF8Encoding(encoderShouldEmitUTF8Identifier: false),
        };
        using var bytes = new MemoryStream();
        using (var writer = XmlWriter.Create(bytes, settings))
            document.Save(writer);
        return Encoding.UTF8.GetString(bytes.ToArray());
    }

    /// <summary>Returns a unit square from the origin, whose u runs along y and v along x.</summary>
    public static Mesh CreateMesh()
    {
        var mesh = new Mesh
        {
            Vertices = [new(1, 1, 0), new(0, 1, 0), new(1, 0, 0), new(0, 0, 0)],
            Uvs = [new(1, 1), new(1, 0), new(0, 1), new(0, 0)],
            Triangles = [0, 1, 2, 2, 1, 3],
        };
        mesh.RecalculateNormals();
        return mesh;
    }

    /// <summary>Turns a link into Amazon's store app into a web address, unless the device is one of Amazon's.</summary>
    public static string ParseAmazonStoreLink(string url)
    {
        const string AppLink = "amzn://apps/android?";
        return
            url.StartsWith(AppLink, StringComparison.OrdinalIgnoreCase)
            && !World.Current.Device.Model.Contains("amazon", StringComparison.OrdinalIgnoreCase)
            ? "https://www.amazon.com/gp/mas/dl/android?" + url[AppLink.Length..]
            : url;
    }
}
