#pragma once

#include "Name.h"

void paintButton(Canvas& canvas, const Name& name);
void paintClose(Canvas& canvas, const Name& name);
void paintPanel(Canvas& canvas, const Name& name);
/// A dark hollow in a panel, for a list or a group of values.
void paintInset(Canvas& canvas, const Name& name);
void paintFrame(Canvas& canvas, const Name& name);
void paintBar(Canvas& canvas, const Name& name);
void paintLine(Canvas& canvas, const Name& name);
/// A round knob.
void paintBall(Canvas& canvas, const Name& name);
/// Tells that there is something new.
void paintDot(Canvas& canvas, const Name& name);
void paintStar(Canvas& canvas, const Name& name);
void paintArrow(Canvas& canvas, const Name& name);
void paintCheck(Canvas& canvas, const Name& name);
void paintPlus(Canvas& canvas, const Name& name);
void paintGlow(Canvas& canvas, const Name& name);
void paintShadow(Canvas& canvas, const Name& name);
/// Covers what lies below.
void paintMask(Canvas& canvas, const Name& name);
/// A piece of a puzzle: what it cuts out belongs to something whole.
void paintPiece(Canvas& canvas, const Name& name);
/// One step of light that spreads.
void paintEffect(Canvas& canvas, const Name& name);
/// What turns while the player waits, and what he reads.
void paintSpinner(Canvas& canvas, const Name& name);
void paintWaiting(Canvas& canvas, const Name& name);
void paintWords(Canvas& canvas, const Name& name);
/// Ten digits side by side.
void paintDigits(Canvas& canvas, const Name& name);
/// The words of the opening story.
void paintStory(Canvas& canvas, const Name& name);
