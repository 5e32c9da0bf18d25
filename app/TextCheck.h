#pragma once

/// Logs an error for each text of a screen or sign that stays the same in every language though it holds words, for
/// each key without a text, and for each supported language that lacks some.
void CheckTexts();
