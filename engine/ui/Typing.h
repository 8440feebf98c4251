#pragma once
#include "engine/ui/Widget.h"

// Typing into the fields of the screen.

Ref<Input> FocusedField();  // none: the player types nowhere
void Focus(Input& field);
void SubmitField();         // ends the typing and raises the field's onSubmit
void OfferField();          // each frame: focuses a window's only field
void TypeLetters();         // each frame: puts what was typed into the focused field
void ForgetFields();
