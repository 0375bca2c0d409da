#pragma once

#include "platform/os/win32/WindowsHeader.h"

#include <utility>

// Owns a GDI pen, brush, region or bitmap. Deselect it from its device context before it is destroyed.
class MGDIObject {
public:
    enum class Ownership { Owned, Borrowed };

    MGDIObject(MGDIObject&& other) noexcept { *this = std::move(other); }
    MGDIObject& operator=(MGDIObject&& other) noexcept;
    ~MGDIObject();

    bool IsEmpty() const { return handle == nullptr; }
    // Gives up ownership of the handle, for calls after which Windows or the caller deletes it.
    void Disown() { ownership = Ownership::Borrowed; }

protected:
    MGDIObject() = default;
    MGDIObject(HGDIOBJ handle, Ownership ownership);
    // Takes a handle that GDI has just made; raises `failure` when it is null.
    MGDIObject(HGDIOBJ made, const char* failure, Ownership ownership = Ownership::Owned);

    HGDIOBJ handle = nullptr;

private:
    friend class MWin32DC;

    Ownership ownership = Ownership::Owned;
    mutable HGDIOBJ replaced = nullptr; // what the device context held before this one was selected
};
