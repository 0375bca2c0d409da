#pragma once

class MEventProcessor;
class MObject;

// Parameters of an event that only says that the sender has changed.
struct MOnNotifyParams {
    MEventProcessor* processor = nullptr;
    MObject* sender = nullptr;
};
