#pragma once

#include "Game/Protocol/TaskRecords.h"

#include <vector>

/// The box of this number, from 1; null when the server has none there.
const DailyAwardBox* findDailyBox(int number);
bool isReached(const DailyAwardBox& box);
bool isReceived(const DailyAwardBox& box); // one of its first four awards
/// Whether the month card runs, which adds the fifth award of each box.
bool holdsDailyAwardCard();

/// The activity bar in percent. Each box stands at the end of a fifth of it, whatever it needs.
int activityPercent(int activity, const S2CDayTaskAwardList& list);
/// 1 while a daily task counts twice.
int doubleAwardFlag(int taskType);
/// The types of all daily tasks: open ones first, and of those the doubled.
std::vector<int> listDailyTasks();

/// Which of the five marks stands for an income.
int incomeMark(int income, int maximum);
