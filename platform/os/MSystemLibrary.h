#pragma once

#include <string_view>
#include <system_error>

// A dynamic library (DLL or shared object), loaded for as long as this object lives.
class MSystemLibrary {
public:
    MSystemLibrary() = default;
    ~MSystemLibrary() { Close(); }
    MSystemLibrary(const MSystemLibrary&) = delete;
    MSystemLibrary& operator=(const MSystemLibrary&) = delete;

    std::error_code Open(std::u16string_view path); // the path has to be absolute
    bool IsOpen() const { return handle != nullptr; }
    void Close();

    // A function that the library exports; null when it has none of that name.
    template <typename Function>
    Function* Find(const char* name) const
    {
        return reinterpret_cast<Function*>(FindAddress(name));
    }

private:
    void* FindAddress(const char* name) const;

    void* handle = nullptr;
};
