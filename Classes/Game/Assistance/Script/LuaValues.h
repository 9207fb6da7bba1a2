#pragma once

#include <algorithm>
#include <cmath>
#include <limits>
#include <lua.hpp>
#include <string>
#include <type_traits>
#include <utility>
#include <variant>

/// How values pass between the client and a script. A wrong argument never raises a Lua error, which would jump over
/// the destructors of the frames between: it reads as 0, false or null.
namespace lua {

/// An int is cut toward zero.
template <class Value> Value read(lua_State* state, int place)
{
    if constexpr (std::is_same_v<Value, bool>) {
        return lua_toboolean(state, place) != 0;
    } else if constexpr (std::is_arithmetic_v<Value>) {
        using Limits = std::numeric_limits<Value>;
        const double number = lua_tonumber(state, place);
        return std::isnan(number) ? 0 : static_cast<Value>(std::clamp<double>(number, Limits::lowest(), Limits::max()));
    } else {
        static_assert(std::is_same_v<Value, const char*>);
        return lua_type(state, place) == LUA_TSTRING ? lua_tostring(state, place) : nullptr;
    }
}

/// Reaches the script as 3, where an int reaches it as 3.0.
struct Integer {
    int value;
};

inline void push(lua_State* state, bool value) { lua_pushboolean(state, value); }
inline void push(lua_State* state, int value) { lua_pushnumber(state, value); }
inline void push(lua_State* state, Integer integer) { lua_pushinteger(state, integer.value); }
inline void push(lua_State* state, const std::string& text) { lua_pushlstring(state, text.data(), text.size()); }

template <class... Kinds> void push(lua_State* state, const std::variant<Kinds...>& either)
{
    std::visit([state](const auto& value) { push(state, value); }, either);
}

/// Two results.
template <class First, class Second> void push(lua_State* state, const std::pair<First, Second>& both)
{
    push(state, both.first);
    push(state, both.second);
}

template <class Result, class... Arguments> int call(lua_State* state, Result (*function)(Arguments...))
{
    const auto invoke = [&]<size_t... places>(std::index_sequence<places...>) -> Result {
        return function(read<Arguments>(state, places + 1)...);
    };
    const int height = lua_gettop(state);
    if constexpr (std::is_void_v<Result>)
        invoke(std::index_sequence_for<Arguments...>());
    else
        push(state, invoke(std::index_sequence_for<Arguments...>()));
    return lua_gettop(state) - height;
}

/// A plain function as Lua calls it: its types say how the arguments are read and what is answered.
template <auto function> int native(lua_State* state) { return call(state, function); }

} // namespace lua
