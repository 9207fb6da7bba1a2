#pragma once

#include "Game/Framework/UiTemplate.h"

/// What the editors of an announcement share: the input, its cover, and the checks before the text is sent.
class AnnouncePanel : public UiTemplate {
protected:
    void loadUiTypeConfiguration() override;
    void bindMembers() override;
    /// Else the input is covered.
    void allowWriting(bool isAllowed);
    /// Why the input is covered.
    virtual void explainCover() const = 0;
    /// True when it was sent, which closes the panel.
    virtual bool send(const std::string& text) = 0;

private:
    void publish();

    engine::EditBox* editText = nullptr;
};
