/*
 * A list row that knows its mail only by id, so it can be filled again for another mail; ticks and
 * selection live in its widgets, not in fields.
 */
#pragma once

#include "Game/Framework/UiComponent.h"

/// One mail in the list.
class UiMailItem : public UiComponent {
public:
    static constexpr const char* kLayout = "ui/mail/MailItem.csb";

    void onInit() override;
    void updateInfo(int id);
    void setMailStyle(int kind);
    void setSelected(bool isSelected);
    void setEditStatus(bool isEditing);
    void setChecked(bool isChecked);
    // Replaces the former callback, which receives the tapped row.
    void setClickedEvent(std::function<void(UiMailItem* row)> callback) { onClick = std::move(callback); }
    int getMailId() const { return mailId; }
    bool isReaded() const { return true; }

private:
    engine::CheckBox* checkSelect = nullptr;
    engine::ImageView* imgIcon = nullptr;
    engine::Node* imgUnhandled = nullptr;
    engine::Node* imgSelected = nullptr;
    RichTextEx* txtTitle = nullptr;
    engine::Text* txtDate = nullptr;

    // Stays -1 until updateInfo, which stores the id even if no such mail is found.
    int mailId = -1;
    std::function<void(UiMailItem*)> onClick;
};
