#include "editors/presets/MPresetSource.h"

namespace {

struct FunctionClient final : MPresetClient {
    FunctionClient(const MPresetKind& kind, MPresetSource::Store store)
        : store(std::move(store))
        , manager(kind, *this)
    {
    }

    bool StorePreset(const MXMLDocument& preset) override { return store(preset); }

    const MPresetSource::Store store;
    MPresetManager manager;
};

} // namespace

MPresetSource::MPresetSource(MPresetManager& manager)
    : manager(std::shared_ptr<void>(), &manager)
{
}

MPresetSource::MPresetSource(const MPresetKind& kind, Store store)
{
    const auto client = std::make_shared<FunctionClient>(kind, std::move(store));
    manager = { client, &client->manager };
}
