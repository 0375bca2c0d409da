#pragma once

class MEventProcessor;
class MObject;

// "Something about me has changed."
struct MOnNotifyParams {
    MEventProcessor* processor = nullptr;
    MObject* sender = nullptr;
};
