-- The assistant. The client calls the global functions of this file; unasked, they do nothing.
-- The top level runs before the client's functions exist and before modules can be found.

local HOSTING_PANEL = 226
local AFTER_THE_CLICK = 0.1 -- seconds: a button is heard before it has acted

-- Spare buttons of the layouts, for which the client itself has nothing to do.
local REQUESTS = {
    btn_gm = "openAutoPlay",
    btn_gm_tomorrow = "giveHint",
}

local guide, hints

function setPackagePathAndroid(writableFolder)
    package.path = writableFolder .. "lua/?.lua"
    guide = require("assistant.guide")
    hints = require("assistant.hints")
end

function dispatchHostEvent() guide.tick() end
function onTopTouchEvent() guide.touched() end
function onFocusNodeTriggerNext() guide.followed() end
function onFocusNodeGuideFinish() guide.stop() end

function onWidgetEvent(name)
    if REQUESTS[name] then
        delayCallLuaFunc(AFTER_THE_CLICK, REQUESTS[name])
    end
end

function openAutoPlay()
    closeNormalPanels()
    openUi(HOSTING_PANEL)
end

function giveHint()
    if not isCppHostingFinished() then -- there is only one hand
        return
    end
    for _, hint in ipairs(hints) do
        if hint.isDue() then
            closeNormalPanels()
            return guide.start(hint.steps)
        end
    end
end
