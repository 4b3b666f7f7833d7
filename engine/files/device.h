/// What the game asks of the phone it runs on.
#pragma once
#include "engine/reflection/type.h"
#include "engine/routines/task.h"

namespace Engine::Device {

/// For what belongs to the device, not to the game: it stays when the player's data is deleted. Each data folder has
/// one beside it.
std::string Folder();
std::string Id();             // stays the same; analytics and ads are told it, so it must open nothing
std::string AdvertisingId();  // one that the player may reset; empty when they keep it to themselves
int SystemMemory();           // MB
int VideoMemory();            // 0 where no graphics processor draws
const std::string& AppVersion();
const std::string& AppId();

ENUM(Reachability, None, Carrier, Local)
Reachability GetReachability();
std::string ReachabilityName();
// For tests and the developer menu: pretends; none follows the device again.
void SetReachability(std::optional<Reachability> pretended);
void SetVideoMemory(std::optional<int> pretended);
void SetAppVersion(std::optional<std::string> pretended);
void SetAdvertisingId(std::optional<std::string> pretended);
void SetStore(std::function<void()> pretended);  // asked for a rating; it may throw

/// The store's own question for a rating; nobody learns what the player answered. Throws where it can't ask.
Task<> RequestReview();
/// True where there is nothing to draw on; tests without a display still draw.
bool IsWithoutGraphics();

}  // namespace Engine::Device
