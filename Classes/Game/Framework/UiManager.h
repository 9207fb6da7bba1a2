#pragma once

class UiTemplate;

/// Opens, stacks and closes the panels by their kind.
class UiManager {
public:
    static UiManager* getInstance()
    {
        static UiManager manager;
        return &manager;
    }
    UiTemplate* openUi(int) { return nullptr; }
    UiTemplate* getUi(int) { return nullptr; }
    void closeNormalPanels() { }
    bool isUiStackEmpty() const { return true; }
};
