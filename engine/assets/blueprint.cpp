/*
 * Turns one baked entry of the pack back into live objects, in two passes over the same reader.
 * Make creates the asset, or the tree of nodes with their components, and keeps them in the order
 * of reading; FillFields then reads the fields of each in that order. Between the passes the
 * objects exist unfilled, so references can point at them, even in circles. The reader only goes
 * forward, so Make must run first, and each read has to take exactly the bytes that were baked.
 */
#include "engine/assets/blueprint.h"

#include "engine/data/convert.h"
#include "engine/data/json.h"
#include "engine/scenes/world.h"

namespace Engine {

Blueprint::Blueprint(Pack& pack, const Pack::Entry& entry)
    : pack(pack), reader(pack.Read(entry)), isTemplate(entry.kind == PackFormat::EntryKind::Template) {}

Object* Blueprint::Make() {
  if (isTemplate) return MakeNode(nullptr);
  type = &pack.Class(reader.Number());
  if (!type->create) throw DataError(type->name + " can't be made");
  return asset = type->create();
}

Node* Blueprint::MakeNode(Node* parent) {
  uint32_t parts = reader.Number();
  Node* node = World::NewTemplate(std::string(reader.Text()));
  // Its place in this list is the number that baked references use, so it goes in before its
  // children: the root is 0, its first child 1, that child's first child 2.
  nodes.push_back(node);
  if (parent) node->SetParent(parent, false);
  if (parts & BakedInactive) node->SetActive(false);
  node->isStatic = parts & BakedStatic;
  if (parts & BakedTag) node->tag = Tag(reader.Text());
  if (parts & BakedLayer) node->SetLayer(Layer(reader.Text()));
  Vec3 place, scale;
  Quat turn;
  if (parts & BakedPlace) reader.Raw(&place, sizeof(place)), node->SetLocalPosition(place);
  if (parts & BakedTurn) reader.Raw(&turn, sizeof(turn)), node->SetLocalRotation(turn);
  if (parts & BakedScale) reader.Raw(&scale, sizeof(scale)), node->SetLocalScale(scale);

  for (uint32_t count = reader.Number(); count > 0; --count) {
    // For example, 7 is class 3 switched off, and 6 is class 3 switched on.
    uint32_t number = reader.Number();  // twice the class, and one more when it is switched off
    components.push_back(node->Add(pack.Class(number / 2)));
    if (number & 1) components.back()->SetEnabled(false);
  }
  for (uint32_t count = reader.Number(); count > 0; --count) MakeNode(node);
  return node;
}

void Blueprint::FillFields() {
  if (asset) ReadRecord(*type, dynamic_cast<void*>(asset));
  // The cast to void gives the start of the whole object, wherever the Component part lies in it.
  for (Component* component : components) ReadRecord(component->GetType(), dynamic_cast<void*>(component));
}

void Blueprint::ReadRecord(const Type& type, void* record) {
  for (uint32_t count = reader.Number(); count > 0; --count) {
    // Only baked fields are named, by their position in the class; the others keep what they held.
    const Field& field = type.fields.at(reader.Number());
    Read(*field.type, field.In(record));
  }
}

void Blueprint::Read(const Type& type, void* place) {
  switch (type.kind) {
    case Kind::Bool:
    case Kind::Integer:
    case Kind::Enum:
    case Kind::Float:
    case Kind::Floats:
      return reader.Raw(place, type.size);
    case Kind::Text:
      *static_cast<std::string*>(place) = reader.Text();
      return;
    case Kind::AssetKey:
    case Kind::Custom:
      type.fromText(place, reader.Text());
      return;
    case Kind::Dynamic:
      *static_cast<Value*>(place) = ParseJson(reader.Text());
      return;
    case Kind::Record:
      return ReadRecord(type, place);
    case Kind::List:
    case Kind::Optional:
      return ReadList(type, place);
    case Kind::Map:
      return ReadMap(type, place);
    case Kind::Reference:
      return ReadReference(type, place);
    case Kind::Pointer:
      // Zero is no object, and the place is left as it was. Otherwise the number is one more than
      // the class, so 1 is class 0.
      if (uint32_t number = reader.Number()) {
        const Type& entry = pack.Class(number - 1);
        ReadRecord(entry, type.makePointer(place, entry));
      }
  }
}

void Blueprint::ReadList(const Type& type, void* list) {
  type.list->clear(list);
  for (uint32_t count = reader.Number(); count > 0; --count) {
    Read(*type.element, type.list->append(list));
    type.list->settle(list);
  }
}

void Blueprint::ReadMap(const Type& type, void* map) {
  type.map->clear(map);
  uint32_t count = reader.Number();
  if (count == 0) return;
  // One key serves for all pairs: each is read into it before insert looks at it.
  AnyValue key(*type.key);
  for (; count > 0; --count) {
    Read(*type.key, key.Get());
    Read(*type.element, type.map->insert(map, key.Get()));
  }
}

// Node and component numbers count within this blueprint only; at throws if one is too high.
void Blueprint::ReadReference(const Type& type, void* ref) {
  switch (BakedReference(reader.Number())) {
    case BakedReference::None:
      type.setReference(ref, nullptr);
      return;
    case BakedReference::Node:
      type.setReference(ref, nodes.at(reader.Number()));
      return;
    case BakedReference::Component:
      type.setReference(ref, components.at(reader.Number()));
      return;
    case BakedReference::Asset: {
      Object* target = AssetAt(reader.Text());
      if (!target || type.setReference(ref, target)) return;
      // The path names a template but the field may want a component: the first one on its root
      // that setReference accepts is taken.
      if (auto* node = dynamic_cast<Node*>(target))
        for (Component* component : node->Components())
          if (type.setReference(ref, component)) return;
    }
  }
}

}  // namespace Engine
