namespace Tarnwick;

/// <summary>The campaign parameters of a link to a game in an app store.</summary>
public sealed record AppstoreGameDataVO(
    int appID,
    string campaignToken = "",
    string affiliateToken = "",
    string providerToken = ""
)
{
    public override string ToString() =>
        $"appID: {appID}, campaignToken: {campaignToken}, affiliateToken: {affiliateToken}, providerToken: {providerToken}";
}
