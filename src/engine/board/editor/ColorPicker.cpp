/*
 * Opens a callout of colours on a click and takes over the colour it closes with.
 */
#include "engine/board/editor/ColorPicker.h"

#include "engine/board/editor/ColorPickerCallout.h"
#include "engine/board/editor/EditorLooks.h"

using namespace runtime;

namespace engine {

ColorPicker::ColorPicker()
    : _callout(std::make_shared<ColorPickerCallout>())
{
    addEditorLooks();
    setSkinName("RichTextColorPicker");
    setSelectedColor(theme::rgb(0));
    _callout->listen(popup::Close, this, &ColorPicker::onClose);
    listen(pointer::Click, this, [this] { _callout->open(*this); });
}

void ColorPicker::onClose(Event& event)
{
    const auto data = event.info()["data"];
    // Closed without a choice: the colour stays and no Change is sent.
    if (data.isNothing())
        return;
    // Set before Change goes out, so that listeners read the new colour.
    setSelectedColor(theme::rgb(unsigned(data.toNumber())));
    dispatch(Change);
}

} // namespace engine
