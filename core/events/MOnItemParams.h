#pragma once

class MEventProcessor;
class MObject;

// Parameters of an event that says that one item of the sender has changed.
template <typename Item>
struct MOnItemParams {
    MEventProcessor* processor = nullptr;
    MObject* sender = nullptr;
    Item item = {};
};
