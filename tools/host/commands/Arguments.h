#pragma once

#include <span>
#include <string>
#include <utility>
#include <vector>

namespace host {

// The words of a command line, checked against the options that the command knows.
class Arguments {
public:
    struct Option {
        const char* name;
        const char* value; // the placeholder after the option in its help; null for a switch
        const char* help;
    };

    Arguments(std::span<const Option> options, std::span<const std::string> words);

    const std::string& Library() const { return library; } // empty when none is named

    bool Has(const std::string& option) const;
    std::string Text(const std::string& option, const std::string& otherwise = {}) const;
    double Number(const std::string& option, double otherwise, double lowest, double highest) const;
    int Whole(const std::string& option, int otherwise, int lowest, int highest) const;

    // All values of an option that may be repeated.
    std::vector<std::string> All(const std::string& option) const;

private:
    std::string library;
    std::vector<std::pair<std::string, std::string>> given;
};

} // namespace host
