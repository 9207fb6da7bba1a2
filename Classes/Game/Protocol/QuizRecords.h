/*
 * Declares the two quiz messages and the records for a question and for the result of an answer,
 * which kQuestionAnswered carries.
 */
#pragma once

#include "Game/Protocol/CommonRecords.h"
#include "Game/Runtime/Message.h"

struct S2CProblemAnswerResult;

inline constexpr Message<> kNextQuestion { 433 };
inline constexpr Message<S2CProblemAnswerResult> kQuestionAnswered { 434 };

#pragma pack(push, 4)

struct S2CQuestion {
    int32_t id = 151;
    int32_t unused;
    int32_t number; // within the quiz, from 1
    int32_t problemId;
};
static_assert(sizeof(S2CQuestion) == 16);

struct S2CProblemAnswerResult {
    int32_t id = 152;
    int32_t isClosing;
    int32_t canContinue;
    // Takes the remaining 60 of the 72 bytes.
    AwardSlots awards;
};
static_assert(sizeof(S2CProblemAnswerResult) == 72);

#pragma pack(pop)
