#include "engine/assets/asset.h"

namespace Engine {

struct AnyLoad::Shared {};
LoadState AnyLoad::State() const { return LoadState::Released; }
void AnyLoad::Release() { shared.reset(); }
Object* AnyLoad::Loaded() const { return nullptr; }
AnyLoad BeginLoad(const Type& type, std::string_view key) {
  throw std::runtime_error("no " + type.name + " \"" + std::string(key) + "\"");
}
Object& GetAsset(const Type& type, std::string_view key) {
  throw std::runtime_error("no " + type.name + " \"" + std::string(key) + "\"");
}
bool AssetExists(const Type&, std::string_view) { return false; }
bool AssetFolder::Register(const char*, const Type& (*)()) { return true; }

}  // namespace Engine
