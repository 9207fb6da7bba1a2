#pragma once

#include "Game/Framework/GameStage.h"
#include "engine/Forward.h"

#include <string>
#include <vector>

class EditorDot;
struct City;
struct CityConfig;

/// The text of a table of whole numbers.
class TableText {
public:
    explicit TableText(std::string_view header, std::string_view rowEnd = "\n");
    void addRow(const std::vector<int>& values);
    void addLine(const std::string& fields) { text += fields + rowEnd; }
    /// Into the writable folder, and says where. A failure leaves the old file.
    bool write(const char* name) const;

private:
    std::string text;
    std::string rowEnd;
};

/// What the five editors of the world map share: the map under a camera, the chosen dot, and the guides that are drawn
/// on the land. Each lives for the whole run; what it shows, from load() to unload().
class MapEditor : public engine::Ref {
public:
    static constexpr int kLineZ = 1, kDotZ = 2, kLabelZ = 3;
    static constexpr float kCityReach = 120, kDotReach = 90;

    /// The editor of the borders for any stage that is no other's. Null before the game has a scene.
    static MapEditor* ofStage(int stage);
    static void purgeAll();
    ~MapEditor() override;
    bool init();

    void load(const std::string& layout, const std::string& spriteSheet);
    void unload();
    engine::Node* getMapLayout() const { return mapLayout; }
    virtual void publish() = 0;

    // --- The camera. It may leave the map. ---

    void breathe(float dt);
    void updateCamera(float dt);
    void setSpeed(engine::Vec2 velocity); // window units a second
    void setScaleSpeed(float speed);
    void setCameraPosition(engine::Vec2 position);
    engine::Vec2 getCameraPosition() const { return cameraPosition; }
    void setCameraScale(float scale);
    float getCameraScale() const;
    /// While a link is aimed the camera stands, and it keeps no speed from that finger.
    void setAiming(bool value);

    // --- Dots ---

    /// Whether a dragged dot follows the finger. The camera rests meanwhile.
    virtual bool isDragMode() const { return moveMode; }
    virtual void setDragMode(bool value) { moveMode = value; }
    EditorDot* getSelectedDot() const { return selectedDot; } // or null
    /// The one before loses its mark; the new one marks itself.
    virtual void setSelectedDot(EditorDot* dot);
    virtual void removeDot(EditorDot*) { }

    static City* getCity(int x, int y); // the first within reach, or null
    static City* getCityById(int cityId);

protected:
    MapEditor();
    template <class Editor> static Editor* instanceOf(GameStageId stage)
    {
        engine::RefPtr<MapEditor>& instance = slotOf(stage);
        if (!instance)
            instance = engine::make<Editor>();
        return static_cast<Editor*>(instance.get());
    }

    virtual void onLoad() = 0;
    /// Its nodes go with the map: only the lists are left to empty.
    virtual void onUnload() = 0;

    template <class Dot> Dot* createDot(engine::Vec2 position, int z = kDotZ)
    {
        Dot* dot = Dot::template create<Dot>(*this);
        placeDot(dot, position, z);
        return dot;
    }
    /// Takes it off the map and out of the selection.
    void discardDot(EditorDot* dot);

    void drawCityDiscs();
    void drawRoadGuides();
    /// The pictures of all cities, over the map.
    void drawCityPictures(bool withIds);

    bool moveMode = false;
    EditorDot* selectedDot = nullptr;

private:
    static engine::RefPtr<MapEditor>& slotOf(GameStageId stage);
    void placeDot(EditorDot* dot, engine::Vec2 position, int z);
    void pan(float dt);
    void zoom(float dt);

    std::vector<std::string> sheets;
    engine::RefPtr<engine::Node> cameraNode;
    engine::Node* mapLayout = nullptr;
    engine::Vec2 cameraPosition; // of the map, in the middle of the window
    engine::Vec2 panVelocity; // map units a second
    float zoomSpeed = 0;
    bool isAiming = false;
};

// --- Drawing ---

namespace ink {
inline constexpr engine::Color kRed { 255, 0, 0 }, kGreen { 0, 255, 0 }, kBlue { 0, 0, 255 }, kYellow { 255, 255, 0 },
    kBlack { 0, 0, 0 }, kNone { 0, 0, 0, 0 };
}

engine::DrawNode* addDrawNode(engine::Node* parent, float lineWidth, int z = 0);
void drawPath(engine::DrawNode* lines, const std::vector<engine::Vec2>& points, engine::Color color);
engine::Label* addCaption(engine::Node* parent, const std::string& text, float scale, engine::Vec2 position = {});
/// An unknown type of city has an empty one.
engine::Sprite* createCityPicture(const CityConfig& city);
