/*
 * Tells the two plugin formats apart and names them for messages.
 */
#pragma once

namespace host {

enum class Format { vst2, vst3 };

inline const char* Name(Format format)
{
    return format == Format::vst2 ? "VST 2" : "VST 3";
}

} // namespace host
