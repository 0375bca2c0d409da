#include "tools/host/commands/Arguments.h"

#include "tools/host/Words.h"

#include <algorithm>
#include <cmath>
#include <sstream>
#include <stdexcept>

namespace host {

Arguments::Arguments(std::span<const Option> options, std::span<const std::string> words)
{
    for (std::size_t i = 0; i < words.size(); ++i) {
        if (!words[i].starts_with("--")) {
            if (!library.empty())
                throw std::runtime_error(
                    "Only one library can be named, but there are " + library + " and " + words[i] + ".");
            library = words[i];
            continue;
        }
        const std::size_t equals = words[i].find('=');
        const std::string name = words[i].substr(0, equals);
        const auto option
            = std::find_if(options.begin(), options.end(), [&](const Option& o) { return o.name == name; });
        if (option == options.end())
            throw std::runtime_error("There is no option " + name + " here; --help lists them.");
        if (!option->value && equals != std::string::npos)
            throw std::runtime_error("The option " + name + " takes no value.");
        if (!option->value)
            given.emplace_back(name, "");
        else if (equals != std::string::npos)
            given.emplace_back(name, words[i].substr(equals + 1));
        else if (i + 1 < words.size())
            given.emplace_back(name, words[++i]);
        else
            throw std::runtime_error("The option " + name + " needs a value: " + option->value + ".");
    }
}

bool Arguments::Has(const std::string& option) const
{
    return !All(option).empty();
}

std::vector<std::string> Arguments::All(const std::string& option) const
{
    std::vector<std::string> values;
    for (const auto& [name, value] : given)
        if (name == option)
            values.push_back(value);
    return values;
}

std::string Arguments::Text(const std::string& option, const std::string& otherwise) const
{
    const std::vector<std::string> values = All(option);
    return values.empty() ? otherwise : values.back();
}

double Arguments::Number(const std::string& option, double otherwise, double lowest, double highest) const
{
    if (!Has(option))
        return otherwise;
    const double number = ReadNumber(Text(option), "The option " + option);
    if (number >= lowest && number <= highest)
        return number;
    std::ostringstream sentence;
    sentence << "The option " << option << " takes " << lowest << " to " << highest << ", not " << Text(option) << ".";
    throw std::runtime_error(sentence.str());
}

int Arguments::Whole(const std::string& option, int otherwise, int lowest, int highest) const
{
    const double number = Number(option, otherwise, lowest, highest);
    if (number != std::floor(number))
        throw std::runtime_error("The option " + option + " takes a whole number, not " + Text(option) + ".");
    return static_cast<int>(number);
}

} // namespace host
