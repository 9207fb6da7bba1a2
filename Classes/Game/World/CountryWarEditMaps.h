#pragma once

#include "Game/Runtime/Post.h"
#include "engine/scene/Node.h"

inline constexpr int kEditorDotSelected = 0; // bus message

/// What the editing panel asks of each of the map's editors.
// Not built yet.
class MapEditor {
public:
    void setSpeed(engine::Vec2 /*speed*/) { } // window units a second
    void setScaleSpeed(float /*speed*/) { }
};

template <class Editor> class SingleMapEditor : public MapEditor {
public:
    static Editor* getInstance()
    {
        static Editor editor;
        return &editor;
    }
};

// Not built yet.
class CountryWarEditMap : public SingleMapEditor<CountryWarEditMap> { };
// Not built yet.
class CountryWarEditRoadMap : public SingleMapEditor<CountryWarEditRoadMap> { };
// Not built yet.
class CountryWarEditAmbushMap : public SingleMapEditor<CountryWarEditAmbushMap> { };
// Not built yet.
class CountryWarEditMapCity : public SingleMapEditor<CountryWarEditMapCity> { };

// Not built yet.
class CountryWarEditResourceMap : public SingleMapEditor<CountryWarEditResourceMap> {
public:
    engine::Node* getSelectedDot() const { return selectedDot; } // or null
    void setSelectedDot(engine::Node* dot)
    {
        selectedDot = dot;
        post(kEditorDotSelected);
    }

private:
    engine::WeakPtr<engine::Node> selectedDot;
};
