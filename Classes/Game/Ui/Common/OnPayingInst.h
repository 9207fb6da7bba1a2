#pragma once

/// Covers the screen while a payment runs.
class OnPayingInst {
public:
    static OnPayingInst* GetInst()
    {
        static OnPayingInst indicator;
        return &indicator;
    }
    void AddLoading(int) { }
    void DelLoading() { }
};
