#pragma once

// The services that automation adapters need of the plugin that holds them.
class MAutomationHost {
public:
    // Tells the host a new value. `index` is the parameter's number in the whole plugin.
    virtual void SendAutomationToHost(int index, double value) = 0;

protected:
    ~MAutomationHost() = default;
};
