#pragma once

// Whether each text on the screen can be read: logs a warning for one that is cut off, runs over its
// neighbour, lacks a letter, or stands there in English though the chosen language has its own words.
// An example's own texts are English in every language.
void CheckTexts(bool isExample);
