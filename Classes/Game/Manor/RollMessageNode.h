#pragma once

#include "engine/Forward.h"
#include "engine/scene/Node.h"

class UiRollMessageItem;

/// The bar on which the server's announcements scroll, one after the other, faster the more of them wait.
/// It stays from stage to stage.
class RollMessageNode : public engine::Node {
public:
    static RollMessageNode* create();
    ~RollMessageNode() override;
    bool init() override;

    bool load(const std::string& layout);
    void unload() { }
    void addOneMessage();
    void loopMessages();

private:
    void move(float dt);
    void showNext();
    void changeSpeed();

    engine::ImageView* imgBg = nullptr;
    engine::Node* layoutTips = nullptr;
    engine::Node* txtTips = nullptr; // where an announcement starts
    engine::RefPtr<UiRollMessageItem> item; // the one on the screen
    int queue = -1; // that it came from
    float baseSpeed = 0; // units a second
    float speed = 0;
};
