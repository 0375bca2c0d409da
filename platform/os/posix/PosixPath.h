#pragma once

#include <string>
#include <string_view>

// File names on this side are UTF-8. Text that isn't valid becomes an empty name, which no call accepts.
std::string ToPosixPath(std::u16string_view path);
std::u16string FromPosixPath(std::string_view path);
