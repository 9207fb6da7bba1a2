/*
 * Shows a marker with name, id and picture for each city of the graph, and writes the places to
 * which they were dragged. The markers are created in the order of the graph, and publish keeps
 * that order.
 */
#include "Game/World/Editors/CountryWarEditMapCity.h"

#include "Game/Data/EditorTables.h"
#include "Game/Framework/UiWidgets.h"
#include "Game/World/CountryManager.h"
#include "Game/World/MapPlaces.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/Text.h"

void CountryWarEditMapCityDot::onInit()
{
    bind(txtCityName, "txt_city_name");
    bind(txtCityId, "txt_city_id");
    addPositionLabel();
    bindSquare(4);
}

void CountryWarEditMapCityDot::setCityId(int id)
{
    cityId = id;
    // The two lookups are independent: a city without a config keeps its former texts, and one
    // without a place in the editor's table stays where it is.
    if (const auto* city = findConfig<CityConfig>(id)) {
        setText(txtCityId, id);
        setText(txtCityName, city->name);
    }
    if (const auto* place = findConfig<EditorCityConfig>(id))
        setPosition(mapPoint(place->posX, place->posY));
}

void CountryWarEditMapCityDot::onDragged(engine::Vec2 point, bool isReleased)
{
    // The end of a drag is not passed on, so EditorDot only learns of the movement.
    if (!isReleased)
        EditorDot::onDragged(point, false);
}

void CountryWarEditMapCity::drawCity()
{
    for (const City* city : CountryManager::getInstance()->getCities()) {
        // Created at the origin; setCityId then moves it to its place, if the table has one.
        CountryWarEditMapCityDot* dot = dots.emplace_back(createDot<CountryWarEditMapCityDot>({}, 0));
        dot->setCityId(city->id);
        if (const auto* config = findConfig<CityConfig>(city->id))
            dot->addChild(createCityPicture(*config), -1); // under its texts
    }
}

void CountryWarEditMapCity::publish()
{
    TableText table("CityID,PosX,PosY");
    for (const CountryWarEditMapCityDot* dot : dots)
        table.addRow({ dot->getCityId(), dot->getX(), dot->getY() });
    table.write("config/editor_cityExport.csv");
}
