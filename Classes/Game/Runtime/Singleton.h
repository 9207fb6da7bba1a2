#pragma once

#include "engine/base/Ref.h"

#include <type_traits>
#include <utility>

/// The one object of a class: made when it is first asked for, and ended by the purge unless somebody still holds it.
template <class Self> class Singleton {
public:
    static Self* getInstance()
    {
        if (!m_pInstance)
            m_pInstance = new Self;
        return m_pInstance;
    }
    static void purgeInstance()
    {
        Self* const gone = std::exchange(m_pInstance, nullptr);
        if constexpr (!std::is_base_of_v<engine::Ref, Self>)
            delete gone;
        else if (gone)
            gone->release();
    }

protected:
    static inline Self* m_pInstance = nullptr;
};
