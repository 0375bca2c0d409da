#pragma once

class MAutomationAdapter;

// What automation adapters need of the plugin that holds them.
class MAutomationHost {
public:
    // The index counts over all parameters of the plugin.
    virtual void SendAutomationToHost(int index, double value) = 0;
    // Has UpdateEditor called on the window thread, soon and once.
    virtual void NeedUpdateEditor(MAutomationAdapter& adapter) = 0;

protected:
    ~MAutomationHost() = default;
};
