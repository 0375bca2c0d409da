#pragma once

#include "io/MResourceTable.h"
#include "plugin/MCallbackHolder.h"

#include <map>
#include <string_view>

// Stands for this library as a whole: its file, its folders and its resources. It exists while the library has users
// (MModuleUser.h).
class MModule final {
public:
    static constexpr const char* name = "Corvane Valtrix";
    static constexpr const char* version = "7.10";

    static MModule& Get();

    // The library's own file.
    const MString& GetFileName() const { return fileName; }

    // The bytes of a built-in resource. Raises when there is none of that name.
    MData FindResource(const MString& id) const { return resources.Get(id); }

    // Folders in the user's application data, made when they are missing. They need no module.
    static MString GetDataPath(const MString& name);
    static MString GetDataFilePath(); // of this product
    static MString GetGlobalDataPath(); // of all products together
    static MString GetDocumentationFolder(); // may not exist

    // A longer help text, from a file that the user's installation may have, or else the resource of that name; empty
    // without either.
    static MString LoadDocumentation(const MString& name);

    // Higher folders register their services before other threads use the module. Of two with one name, the first
    // counts.
    using Service = std::int64_t (*)(MCallbackHolder4& arguments);
    void AddService(std::string name, Service service) { services.emplace(std::move(name), service); }
    // Calls a service by name, for libraries that load this one; -1 for an unknown service. It is virtual so that the
    // call reaches this library's code, not the caller's own copy of the function.
    virtual std::int64_t CallService(std::string_view name, MCallbackHolder4& arguments);

private:
    friend class MModuleUser;
    MModule();

    MString fileName;
    MResourceTable resources;
    std::map<std::string, Service, std::less<>> services;
};
