#pragma once

#include <string>
#include <string_view>

// An empty folder for one test. It is deleted with everything in it when the test ends.
class MTestFolder {
public:
    MTestFolder();
    ~MTestFolder();

    const std::u16string& GetPath() const { return path; }
    std::u16string operator/(std::u16string_view name) const { return path + u'/' + std::u16string(name); }

private:
    std::u16string path;
};
