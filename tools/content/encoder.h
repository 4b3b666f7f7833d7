/// Turns drafts and the fields of assets into what the game reads, and checks every value against its field.
#pragma once
#include "engine/assets/blueprint.h"
#include "tools/content/draft.h"

namespace Content {

/// Classes that packed objects name by number.
class ClassTable {
public:
  uint32_t Number(const Engine::Type& type);
  const std::vector<const Engine::Type*>& All() const { return types; }

private:
  std::vector<const Engine::Type*> types;
};

/// Grows as things are written into it; see Engine::PackReader.
class PackBytes {
public:
  void Number(uint32_t number);
  void Text(std::string_view text);
  void Raw(const void* from, size_t size) { bytes.append(static_cast<const char*>(from), size); }
  std::string bytes;
};

class Encoder {
public:
  Encoder(Sources& sources, Drafts& drafts, ClassTable& classes) : sources(sources), drafts(drafts), classes(classes) {}

  std::string Template(const DraftNode& top);
  std::string Asset(Source& source);

private:
  void Structure(const DraftNode& node);
  void Fields(const DraftNode& node);

  void Write(const Engine::Type& type, const Value& value);
  void Single(const Engine::Type& type, const Value& value);
  void Record(const Engine::Type& type, const Value& value);
  void List(const Engine::Type& type, const Value& value);
  void Map(const Engine::Type& type, const Value& value);
  void Pointer(const Engine::Type& type, const Value& value);
  void AssetKey(const Engine::Type& type, const Value& value);

  void Reference(const Engine::Type& type, const Value& value);
  bool ReferToObject(const Engine::Type& target, const Value& value);
  bool ReferToAsset(const Engine::Type& target, const Value& value);

  void Calls(const Value& value);
  void Call(const Value& value);
  void CheckLabels(const char* kind, const Value& names);
  void Misfit(const Engine::Type& type, const Value& value);

  Sources& sources;
  Drafts& drafts;
  ClassTable& classes;
  PackBytes out;
  std::unordered_map<const DraftNode*, uint32_t> nodeNumbers;
  std::unordered_map<const DraftComponent*, uint32_t> componentNumbers;
  // Where the value that is being written belongs, and where it was written.
  const DraftNode* node = nullptr;
  const DraftNode* writtenIn = nullptr;
  std::string fieldName;
};

/// The class of a settings file, or of any other asset; none, and reported, when it names none.
const Engine::Type* ClassOf(Source& source);

}  // namespace Content
