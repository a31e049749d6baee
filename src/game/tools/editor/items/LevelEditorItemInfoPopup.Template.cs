using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

partial class LevelEditorItemInfoPopup
{
    const float RowWidth = 350;

    internal static SceneObject Template()
    {
        var view = new LevelEditorItemInfoPopup();
        var panel = Box("BG", UiRect.Box(0, 0, RowWidth + 16, 0), Cream)
            .With(new VerticalLayout { Padding = new Padding(8), Spacing = 2 })
            .With(new ContentFitter { Height = true })
            .With(
                Picture("Title", At(0, 0, RowWidth, 36), "plain", Hollow)
                    .With(
                        Heading("", At(10, 0, 290, 36), Cream, size: 16).Bind(out view._titleText),
                        IconButton("CloseButton", At(RowWidth - 33, 3, 30, 30), "cross")
                    )
                    .Bind(out view._titleRect),
                Row("NumberField", new ItemPopupFloatVariable(), Field("Data", At(240, 0, 110, 30)))
                    .Bind(out view._floatVariableTemplate),
                Row("ToggleField", new ItemPopupBoolVariable(), CheckBox("Toggle", At(240, 0, 110, 30)))
                    .Bind(out view._boolVariableTemplate),
                Row("OptionField", new ItemPopupOptionVariable(), DropDownBox("Dropdown", At(150, 0, 200, 30)))
                    .Bind(out view._optionVariableTemplate)
            );
        var line = new SceneObject("Line")
        {
            new LineRenderer { Width = 1.6f, Color = Widgets.Ink },
        };
        return new SceneObject
        {
            view,
            EditorCanvas(ViewLayers.Popup - 1)
                .With(line.Bind(out view._lineRenderer), panel.Bind(out view._bg))
                .Bind(out view._canvas),
        };

        static SceneObject Row(string name, ItemPopupBaseVariable row, SceneObject input) =>
            new SceneObject(name)
            {
                At(0, 0, RowWidth, 30),
                row,
                Label("", Inset(4, 0, input.Rect!.SizeDelta.X, 2), size: 15, name: "Label"),
                input,
            }.Hidden();
    }
}
