#pragma once

#include "core/MEvent.h"

// A notifier that only ever calls at once.
template <typename Params, typename Additionals = MHandlerNoAdditionals>
using MCallback = MEvent<Params, Additionals>;
