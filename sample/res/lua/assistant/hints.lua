-- What a hint may lead to from the home city; the first that is due is given.

local ACTIVITY_PANEL = 62
local WORLD_STAGE = 5
local SIGN_IN_DOT = 2
local SCREEN_MARGIN = 150

local function menuButton(name)
    return function(focus) return focusMainUiNode(name, focus, false) end
end

local function todaysAward(focus)
    local day = getSignAwardRecieveAbleItemName()
    return day ~= "" and focusUiNode(ACTIVITY_PANEL, day .. ",bg", focus, false)
end

local function freeResourcePoint(focus)
    local point = isInStage(WORLD_STAGE) and getGatherablePointId() or -1
    if point < 0 then
        return false
    end
    if isResPointInCameraCenter(point, SCREEN_MARGIN) then
        return focusOnResPoint(point, focus)
    end
    fastMoveAndSelectResPoint(point, false, false, 0)
    return false
end

return {
    {
        isDue = function() return getRedDotState(SIGN_IN_DOT) end,
        steps = { menuButton("btn_award"), todaysAward },
    },
    {
        isDue = function() return getCountryWarState() > 0 end,
        steps = { menuButton("btn_countrywar"), freeResourcePoint },
    },
}
