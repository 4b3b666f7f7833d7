/// What was baked of a template or an asset, made into objects again.
#pragma once
#include "engine/assets/pack.h"

namespace Engine {

class Component;
class Node;

/// How baked references say what they point at.
enum class BakedReference : uint32_t { None, Node, Component, Asset };
/// What a baked object has besides its name.
enum BakedPart : uint32_t {
  BakedInactive = 1,
  BakedStatic = 2,
  BakedTag = 4,
  BakedLayer = 8,
  BakedPlace = 16,
  BakedTurn = 32,
  BakedScale = 64
};

class Blueprint {
public:
  Blueprint(Pack& pack, const Pack::Entry& entry);

  /// The objects with all their components, fields not yet read: others may refer to them already.
  Object* Make();
  /// References to other templates and assets load those.
  void FillFields();

private:
  Node* MakeNode(Node* parent);
  void ReadRecord(const Type& type, void* record);
  void Read(const Type& type, void* place);
  void ReadList(const Type& type, void* list);
  void ReadMap(const Type& type, void* map);
  void ReadReference(const Type& type, void* ref);

  Pack& pack;
  PackReader reader;
  bool isTemplate;
  const Type* type = nullptr;
  Object* asset = nullptr;
  std::vector<Node*> nodes;
  std::vector<Component*> components;
};

/// For references found while reading; logs and gives none when it can't be had.
Object* AssetAt(std::string_view path);

}  // namespace Engine
