/*
 * Connects the shop, the adverts and offers, and the parents' gates to the world by registering
 * their template factories under resource names, and one popup as a view by its type.
 */
namespace Zorvane;

/// <summary>Registers the templates, views and scenes of everything that faces parents.</summary>
public static class CommerceModule
{
    public static void Register(World world)
    {
        ShopModule.Register(world);
        // Keys made with nameof change when their class is renamed. The literal ones stay, and may
        // differ from the class: "MM/PopupPanel" creates an UpsellPanel.
        world.Templates.Add("resources", nameof(MonetisationManager), MonetisationManager.Template);
        world.Templates.Add("resources", "MM/PopupPanel", UpsellPanel.Template);
        world.Templates.Add("resources", "MM/ErrorPanel", MonetisationGenericPopup.Template);
        world.Templates.Add("resources", "MM/AgeGate", MonetisationAgeGate.Template);
        world.Templates.Add("resources", nameof(SampleAdvert), SampleAdvert.Template);
        world.Templates.Add("resources", nameof(CrossPromotionalButton), CrossPromotionalButton.Template);
        world.Templates.Add("resources", "CrossPromotionalTool/ParentsGate", CrossPromotionalParentsGate.Template);
        world.AddView<PullNotificationWarningPopup>(PullNotificationWarningPopup.Template);
    }
}
