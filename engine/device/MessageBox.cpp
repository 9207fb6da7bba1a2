/*
 * Keeps one replaceable callback as a static inside a function, so it exists whenever it is first
 * asked for, and logs the text while none is set.
 */
#include "engine/device/MessageBox.h"

#include "engine/base/Log.h"

namespace engine {

static NativeBox& nativeBox()
{
    static NativeBox show;
    return show;
}

void setNativeBox(NativeBox show) { nativeBox() = std::move(show); }

void showNativeBox(const std::string& text, const std::string& title)
{
    if (nativeBox())
        nativeBox()(text, title);
    else
        log("%s: %s", title.c_str(), text.c_str());
}

} // namespace engine
