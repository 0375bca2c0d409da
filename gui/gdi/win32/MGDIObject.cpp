#include "gui/gdi/win32/MGDIObject.h"

#include "core/MException.h"
#include "core/text/Translate.h"

MGDIObject::MGDIObject(HGDIOBJ handle, Ownership ownership)
    : handle(handle)
    , ownership(ownership)
{
}

MGDIObject::MGDIObject(HGDIOBJ made, const char* failure, Ownership ownership)
    : MGDIObject(made, ownership)
{
    if (made == nullptr)
        throw MException(Translate(failure));
}

MGDIObject& MGDIObject::operator=(MGDIObject&& other) noexcept
{
    std::swap(handle, other.handle);
    std::swap(ownership, other.ownership);
    std::swap(replaced, other.replaced);
    return *this;
}

MGDIObject::~MGDIObject()
{
    if (handle != nullptr && ownership == Ownership::Owned)
        DeleteObject(handle);
}
