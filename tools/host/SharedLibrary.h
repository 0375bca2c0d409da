#pragma once

#include <filesystem>

namespace host {

// A dynamic library (DLL or shared object), loaded as long as this object lives.
class SharedLibrary {
public:
    explicit SharedLibrary(const std::filesystem::path& file);
    ~SharedLibrary();
    SharedLibrary(const SharedLibrary&) = delete;
    SharedLibrary& operator=(const SharedLibrary&) = delete;

    template <typename Function>
    Function Find(const char* name) const
    {
        return reinterpret_cast<Function>(FindAddress(name));
    }

    static const char* Extension();

private:
    void* FindAddress(const char* name) const;

    void* handle;
};

} // namespace host
