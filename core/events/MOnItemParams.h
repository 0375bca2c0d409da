#pragma once

class MEventProcessor;
class MObject;

// "Something about this item of mine has changed."
template <typename Item>
struct MOnItemParams {
    MEventProcessor* processor = nullptr;
    MObject* sender = nullptr;
    Item item = {};
};
