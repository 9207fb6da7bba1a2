-- Leads the player through the steps of a hint. A step is a function that points the hand, with the focus type that it
-- is given, and answers whether its target is there yet. A tap on the target goes on; any other ends the hint.

local GOES_ON, FINISHES = 0, 1 -- focus types
local SETTLING = 1 -- seconds in which a window comes to rest
local PATIENCE = 15 -- seconds

local guide = {}
local steps, position, waited
local state = "idle" -- settling, seeking, pointing, touched

function guide.stop()
    state = "idle"
end

local function goTo(nextPosition)
    position, waited, state = nextPosition, 0, "settling"
    delayCallLuaFunc(SETTLING, "onGuideSettled")
end

-- Global, since the client calls it by its name.
function onGuideSettled()
    if state == "settling" then
        state = "seeking"
        guide.tick()
    end
end

function guide.start(newSteps)
    steps = newSteps
    clearGuideHand() -- a hand that shows would not move
    goTo(1)
end

function guide.tick()
    if state ~= "seeking" then
        return
    end
    waited = waited + 1
    if steps[position](position < #steps and GOES_ON or FINISHES) then
        state = "pointing"
    elseif waited >= PATIENCE then
        guide.stop()
    end
end

-- A finger comes down; whether it clicks the target is told when it lifts.
function guide.touched()
    if state ~= "pointing" then
        return guide.stop()
    end
    local isShown, hidesAtTouch = isShowingGuideHand()
    if isShown and hidesAtTouch then
        clearGuideHand()
    end
    state = "touched"
end

function guide.followed()
    if state == "touched" and position < #steps then
        goTo(position + 1)
    end
end

return guide
