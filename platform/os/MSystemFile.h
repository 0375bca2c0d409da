#pragma once

#include <cstddef>
#include <cstdint>
#include <cstdio>
#include <memory>
#include <string_view>
#include <system_error>

enum class MFileMode {
    Read, // an existing file
    Change, // an existing file, for reading and writing
    Create // a new or emptied file, for reading and writing
};

enum class MFileOrigin { Start, Current, End };

// One open file, buffered, with 64-bit positions. Reading and writing may alternate freely.
class MSystemFile {
public:
    // The destructor closes the file too, but any error that Close would have reported is lost then.
    std::error_code Open(std::u16string_view path, MFileMode mode);
    std::error_code Close();
    bool IsOpen() const { return stream != nullptr; }

    // Fewer bytes than asked for, without an error, mean the end of the file.
    std::error_code Read(void* destination, std::size_t count, std::size_t& done);
    std::error_code Write(const void* source, std::size_t count);

    std::error_code Seek(std::int64_t position, MFileOrigin origin = MFileOrigin::Start);
    std::error_code GetPosition(std::int64_t& position) const;

    // Hands everything written so far to the system.
    std::error_code Flush();
    // Cuts the file at the present position.
    std::error_code Truncate();

private:
    struct Closer {
        void operator()(std::FILE* stream) const { std::fclose(stream); }
    };
    enum class Last { Nothing, Read, Write };

    std::error_code Prepare(Last next);

    std::unique_ptr<std::FILE, Closer> stream;
    Last last = Last::Nothing;
};
