/// Small values by name, kept from start to start. Changes can be read at once and reach the disk with `Flush`; the app
/// flushes by itself when it goes to the background or quits.
#pragma once
#include "engine/precompiled.h"

namespace Engine::Preferences {

// `otherwise` when there is none, or one of another kind.
int GetInt(std::string_view key, int otherwise = 0);
float GetFloat(std::string_view key, float otherwise = 0);
std::string GetText(std::string_view key, std::string otherwise = "");
void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);
void SetText(std::string_view key, std::string value);

bool Has(std::string_view key);
void Delete(std::string_view key);
void DeleteAll();
/// They are on the disk when it returns true.
bool Flush();
/// For the middle of play. It never overtakes or undoes a later flush, and what fails is written by the next one.
void FlushInBackground();

}  // namespace Engine::Preferences
