/*
 * Holds the two flags of a single shared wait indicator; calls are not counted, so one DelLoading
 * ends several AddLoading.
 */
#pragma once

/// The wait indicator.
class CircularLoadingMng {
public:
    static CircularLoadingMng* GetInst()
    {
        static CircularLoadingMng indicator;
        return &indicator;
    }
    void AddLoading(int, int isForGood) { isShown = true, isLasting = isForGood; }
    void DelLoading() { isShown = isLasting = false; }

    bool isShown = false;
    bool isLasting = false; // without a time-out
};
