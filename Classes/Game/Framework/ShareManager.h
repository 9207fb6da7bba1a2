/*
 * Takes the calls for sharing but does nothing with them; a delegate is kept, not owned, and gets
 * no result from here.
 */
#pragma once

#include <string>

class ShareDelegate {
public:
    virtual void onShareResult(int result) = 0;

protected:
    // Not virtual but protected, so nobody can delete a listener through this type.
    ~ShareDelegate() = default;
};

/// Sharing pictures with friends, which this platform does not offer.
class ShareManager {
public:
    static ShareManager* getInstance()
    {
        static ShareManager manager;
        return &manager;
    }
    bool init() { return true; }
    void destroy() { }
    bool canShare() const { return false; }
    void shareImage(const std::string& /*path*/, const std::string& /*text*/) { }
    void setDelegate(ShareDelegate* listener) { delegate = listener; }
    ShareDelegate* getDelegate() const { return delegate; }

private:
    ShareDelegate* delegate = nullptr;
};
