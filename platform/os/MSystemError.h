#pragma once

#include <string>
#include <system_error>

// Every operation of this folder that can fail returns a std::error_code: false when all went well. Codes compare with
// std::errc ("error == std::errc::timed_out") on every system.
class MSystemError {
public:
    // The system's own sentence for an error, in the user's language; empty when it has none.
    static std::u16string Describe(std::error_code error);
};
