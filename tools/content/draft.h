/// A template as its file and everything it extends describe it, before it is baked.
#pragma once
#include "tools/content/sources.h"

namespace Content {

struct DraftNode;

/// A field that content sets. Names in its value are looked up from where it was written.
struct Setting {
  const Engine::Field* field;
  Value value;
  const DraftNode* writtenIn;
};

struct DraftComponent {
  const Engine::Type* type;
  bool enabled = true;
  std::vector<Setting> settings;

  void Set(const Engine::Field& field, const Value& value, const DraftNode& writtenIn);
  /// Of a class that derives from its own; what is set stays.
  void Become(const Engine::Type& derived);
};

struct DraftNode {
  std::string name;
  Value tag, layer;  // null: those that every object has
  bool active = true, isStatic = false;
  Engine::Vec3 place{0}, scale{1};
  Engine::Quat turn{1, 0, 0, 0};
  std::vector<DraftComponent> components;
  std::vector<std::unique_ptr<DraftNode>> children;
  /// Names that whoever extends or copies this may set, and what each of them sets.
  Value::Table parameters;

  DraftNode* parent = nullptr;
  const DraftNode* writtenIn = nullptr;  // the top object of the file that names it
  Value where;

  DraftComponent* Find(std::string_view className);
  DraftNode& Add(std::unique_ptr<DraftNode> child);
  /// With everything in it; what was written in the original is written in the copy.
  std::unique_ptr<DraftNode> Copy() const;
};

/// The object that a name or path ("Row/Icon") means on `from`: the nearest one upward, and rather one that the same
/// file names than one inside a template that it uses. None when there is none; reports when there are several.
const DraftNode* FindObject(const DraftNode& from, const DraftNode& writtenIn, std::string_view path,
                            const Value& where);
std::vector<std::string> NamesIn(const DraftNode& top);

/// `over` on top of `base`: records and maps one by one, everything else whole. Null takes an entry out of a map.
void Merge(const Engine::Type& type, Value& base, const Value& over);

class Drafts {
public:
  explicit Drafts(Sources& sources) : sources(sources) {}
  /// None, and reported, when there is no such template.
  const DraftNode* Get(const std::string& path, const Value& where);
  const DraftNode& Get(Source& source);

private:
  Sources& sources;
  std::unordered_map<const Source*, std::unique_ptr<DraftNode>> drafts;
  std::vector<const Source*> open;
};

}  // namespace Content
