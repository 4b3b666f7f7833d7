/*
 * Gives each parameter name a number that holds for the whole run, and keeps small sets of values
 * by these numbers. Changes go through Make or Clear, which give the set a new version.
 */
#include "engine/graphics/parameters.h"

#include "engine/graphics/textures/texture.h"
#include "engine/reflection/static.h"

namespace Engine {

struct ParameterNames {
  std::unordered_map<std::string, int> numbers;
  // Points at keys of `numbers`, which stay in place when the map grows. The position is the
  // number.
  std::vector<const std::string*> names;
};
// Made on first use and never deleted, so static parameters of any file can rely on it, whatever
// the order they start in.
static ParameterNames& Names() {
  static auto* names = new ParameterNames;
  return *names;
}

Parameter::Parameter(std::string_view name) {
  // The number offered is used only for a new name: the third one gets 2, and asking for it again
  // gives 2.
  auto [entry, isNew] = Names().numbers.emplace(name, int(Names().names.size()));
  if (isNew) Names().names.push_back(&entry->first);
  number = entry->second;
}
const std::string& Parameter::Name() const { return *Names().names[size_t(number)]; }

// One count for all sets, so sets that were changed separately don't share a version.
static uint32_t NextVersion() {
  static uint32_t last = 0;
  return ++last;
}

const ParameterValues::Value* ParameterValues::Find(Parameter name) const {
  for (const Value& value : values)
    if (value.name == name) return &value;
  return nullptr;
}

// Adding may move the values: pointers from Find don't outlast it.
ParameterValues::Value& ParameterValues::Make(Parameter name) {
  version = NextVersion();
  const Value* value = Find(name);
  return value ? const_cast<Value&>(*value) : values.emplace_back(Value{name, {}, {}, {}});
}

bool ParameterValues::HasTextures() const {
  return std::any_of(values.begin(), values.end(), [](const Value& value) { return bool(value.texture); });
}

void ParameterValues::Clear() {
  values.clear();
  version = NextVersion();
}

void ParameterValues::SetVector(Parameter name, Vec4 value) {
  const Value* old = Find(name);
  // An equal value leaves the version alone, so nobody takes it for a change.
  if (!old || old->vector != value) Make(name).vector = value;
}

void ParameterValues::SetVectors(Parameter name, std::span<const Vec4> value) {
  Make(name).vectors.assign(value.begin(), value.end());
}

void ParameterValues::SetTexture(Parameter name, Texture* value) {
  const Value* old = Find(name);
  if (!old || !(old->texture == value)) Make(name).texture = value;
}

Vec4 ParameterValues::GetVector(Parameter name) const {
  const Value* value = Find(name);
  return value ? value->vector : Vec4(0);
}

static Static<ParameterValues> globals;
ParameterValues& GlobalValues() { return *globals; }

}  // namespace Engine
