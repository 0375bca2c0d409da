#pragma once

#include "platform/os/win32/WindowsHeader.h"

#include <utility>

// Owns a pen, brush, region or bitmap of Windows. It must not be selected into a device context when it goes.
class MGDIObject {
public:
    enum class Ownership { Owned, Borrowed };

    MGDIObject(MGDIObject&& other) noexcept { *this = std::move(other); }
    MGDIObject& operator=(MGDIObject&& other) noexcept;
    ~MGDIObject();

    bool IsEmpty() const { return handle == nullptr; }
    // Somebody else deletes it from now on.
    void Disown() { ownership = Ownership::Borrowed; }

protected:
    MGDIObject() = default;
    MGDIObject(HGDIOBJ handle, Ownership ownership);
    // Raises with the message when Windows has made none.
    MGDIObject(HGDIOBJ made, const char* failure, Ownership ownership = Ownership::Owned);

    HGDIOBJ handle = nullptr;

private:
    friend class MWin32DC;

    Ownership ownership = Ownership::Owned;
    mutable HGDIOBJ replaced = nullptr; // what the device context held before this one was selected
};
