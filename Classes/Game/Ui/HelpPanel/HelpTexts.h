#pragma once

#include "Game/Framework/UiTemplate.h"

#include <map>

class RichTextEx;
struct HelpConfig;

// Both hang from their upper left corner.
/// With markup, and as high as it needs to be.
RichTextEx* createHelpLine(const std::string& text, engine::Color color, float width);
engine::Node* createBullet(engine::Vec2 position);

/// The help table's texts about another panel: titled sections of bulleted lines.
class UiHelpTextPanel : public UiTemplate {
public:
    /// A second call adds its sections below those that are shown.
    void setUiKind(int kind, int group);

protected:
    virtual float getTitleWidth(float listWidth) const = 0;
    virtual engine::Node* createLine(const std::string& text, float listWidth) const = 0;

private:
    void bindMembers() override;
    void refreshScrollContent();
    void addSection(const std::vector<const HelpConfig*>& rows);

    engine::ListView* list = nullptr;
    std::map<int, std::vector<const HelpConfig*>> sections; // by number
};
