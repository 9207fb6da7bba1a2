#pragma once

/// Covers the game while a purchase is completed and verified.
class OnPayingInst {
public:
    static OnPayingInst* GetInst();

    /// 0 asks for the products, 1 pays, 2 restores, 3 delivers.
    void AddLoading(int stage);
    void DelLoading();
};
