#pragma once

#include "tools/host/vst3/Interface.h"

#include <atomic>
#include <cstring>

namespace host::vst3 {

// An object that the plugin calls: its first word points to its table of functions. It belongs to the host, whatever
// the plugin does with its references; their number only tells what the plugin still holds.
template <typename Object, typename Table>
class HostObject {
public:
    explicit HostObject(const Table& functions)
        : table(&functions)
    {
    }
    HostObject(const HostObject&) = delete;
    HostObject& operator=(const HostObject&) = delete;

    void* Address() { return this; }
    int References() const { return references; }

protected:
    static Object& Self(void* self) { return *static_cast<Object*>(static_cast<HostObject*>(self)); }

    static constexpr UnknownTable unknown{
        [](void* self, const void* id, void** out) {
            const bool known = std::memcmp(id, Table::id.data(), sizeof(Id)) == 0
                || std::memcmp(id, UnknownTable::id.data(), sizeof(Id)) == 0;
            *out = known ? self : nullptr;
            if (known)
                ++Self(self).references;
            return known ? resultOk : noInterface;
        },
        [](void* self) { return static_cast<std::uint32_t>(++Self(self).references); },
        [](void* self) { return static_cast<std::uint32_t>(--Self(self).references); },
    };

private:
    const Table* table;
    std::atomic<int> references = 0;
};

} // namespace host::vst3
