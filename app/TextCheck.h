#pragma once

/// Logs an error for each text of a screen or sign that stays the same in every language though it holds words, for
/// each key without a text, for each supported language that lacks some, and for each text that its label shows in less
/// than half of the size meant.
void CheckTexts();
