#pragma once

#include <utility>

namespace Steinberg {

// A counted reference to an interface. Pointers that come as arguments are only lent; keep them in one of these.
template <typename Interface>
class Reference {
public:
    Reference() = default;
    Reference(Interface* object)
        : object(object)
    {
        if (object)
            object->addRef();
    }
    Reference(const Reference& other)
        : Reference(other.object)
    {
    }
    ~Reference()
    {
        if (object)
            object->release();
    }
    Reference& operator=(Reference other)
    {
        std::swap(object, other.object);
        return *this;
    }

    Interface* get() const { return object; }
    Interface* operator->() const { return object; }
    explicit operator bool() const { return object; }

private:
    Interface* object = nullptr;
};

} // namespace Steinberg
