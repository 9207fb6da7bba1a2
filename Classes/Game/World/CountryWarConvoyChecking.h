#pragma once

#include "engine/scene/Node.h"

/// Tells the player when the time of the convoys has come.
class CountryWarConvoyChecking : public engine::Node {
public:
    static CountryWarConvoyChecking* create();
    bool init() override;
    virtual bool getIsInConvoy() const { return announced; }
    virtual void setIsInConvoy(bool isIn) { announced = isIn; }

private:
    void check();
    bool announced = false;
};
