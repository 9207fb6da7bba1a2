#pragma once

#include "Game/Runtime/ApplicationDelegate.h"
#include "engine/base/Ref.h"

#include <string>

/// The game on one gateway, whatever its options say.
class GameApplication : public ApplicationDelegate {
public:
    explicit GameApplication(const std::string& hostAndPort);
    bool launch() override;

private:
    struct Gateway : engine::Ref {
        void choose();
        std::string host;
        int port = 0; // 0: that of the options
    };
    Gateway gateway;
};
