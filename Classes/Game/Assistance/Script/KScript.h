#pragma once

/// What the client asks of an interpreter, whatever its language. By itself it does nothing, and succeeds.
class KScript {
public:
    virtual ~KScript() = default;

    virtual bool init() { return true; }
    virtual void exit() { }
    virtual bool load(char* /*path*/) { return true; }
    virtual bool reload(char* /*path*/) { return true; }
    virtual bool compile(char* /*path*/) { return true; }
    virtual bool execute() { return true; }
    virtual bool callFunction(const char* /*name*/, int /*results*/, const char* /*format*/, ...) { return true; }
    virtual bool registerFunction(const char* /*name*/, void* /*function*/) { return true; }
};
