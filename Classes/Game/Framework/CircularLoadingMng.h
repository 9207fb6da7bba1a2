#pragma once

/// The wait indicator: from a request to its answer no touch gets through. There is one; waits are not counted.
class CircularLoadingMng {
public:
    static CircularLoadingMng* GetInst();

    /// It gives up after 7 seconds, unless it is there for good. While one shows, nothing changes.
    void AddLoading(bool, bool forever);
    void DelLoading();
};

inline void beginWait() { CircularLoadingMng::GetInst()->AddLoading(false, false); }
inline void endWait() { CircularLoadingMng::GetInst()->DelLoading(); }
