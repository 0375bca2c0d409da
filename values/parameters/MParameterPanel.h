#pragma once

// Shows the parameters of an effect's table in its editor.
class MParameterPanel {
public:
    virtual void UpdateParameterControl(int index) = 0;

protected:
    ~MParameterPanel() = default;
};
