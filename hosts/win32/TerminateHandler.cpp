#include <cstdlib>

// Ends the process after an exception that nobody caught. The runtime's own handler writes its name first, where nobody
// reads it, and brings along 47 KB of name demangler.
namespace __gnu_cxx {

[[noreturn]] void __verbose_terminate_handler();
void __verbose_terminate_handler()
{
    std::abort();
}

} // namespace __gnu_cxx
