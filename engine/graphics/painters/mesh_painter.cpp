/*
 * Each renderer has a place, the same in several parallel arrays, and Gather brings these up to
 * date once a frame: moved nodes first, then changed things, who sees them, and the sorted order.
 * For each onlooker it then joins neighbours into groups and writes their numbers into one buffer.
 * The drawing methods only walk these groups, so Gather must come before them. Groups that need
 * blending are handed out as sheets and drawn later by their index.
 */
#include "engine/graphics/painters/mesh_painter.h"

#include "engine/graphics/meshes/mesh.h"
#include "engine/graphics/quality.h"

namespace Engine {

enum Flag : uint8_t { Shown = 1, Casts = 2 };

MeshPainter& MeshPainter::Get() {
  static auto* painter = new MeshPainter;
  return *painter;
}

// The arrays grow together, so one index fits them all. The new thing starts as old, so the next
// Gather fills in the rest through Refresh.
int MeshPainter::Add(MeshRenderer& renderer) {
  things.push_back({&renderer, {}, {}, nullptr});
  singles.emplace_back(), bounds.emplace_back(), layers.emplace_back(), flags.emplace_back(), seen.emplace_back();
  moves.Watch(*renderer.node);
  isUnsorted = true;
  return int(things.size()) - 1;
}

// The last entry fills the gap, so the arrays stay dense, but that renderer's place changes and
// has to be told to it. With places 0 to 4, removing 1 puts 4 at 1. The sorted order still names
// the former places, so it must be made anew.
void MeshPainter::Remove(int place) {
  auto takeLast = [&](auto& list) {
    if (size_t(place) + 1 < list.size()) list[size_t(place)] = std::move(list.back());
    list.pop_back();
  };
  takeLast(things), takeLast(singles), takeLast(bounds), takeLast(layers), takeLast(flags), takeLast(seen);
  if (size_t(place) < things.size()) things[size_t(place)].renderer->place = place;
  isUnsorted = true;
}

void MeshPainter::Place(size_t place) {
  Thing& thing = things[place];
  const Node& node = *thing.renderer->node;
  Single& single = singles[place];
  bounds[place] = thing.renderer->WorldBounds();
  layers[place] = node.GetLayer();
  if (thing.indexCount > 0) {  // the big mesh has it at its place
    single.x = right, single.y = up, single.z = forward, single.at = Vec3(0);
    return;
  }
  // These are the columns of rotation times scale: without rotation, a scale of (2, 1, 3) gives x
  // = (2, 0, 0), y = (0, 1, 0) and z = (0, 0, 3).
  glm::mat3 axes = glm::mat3_cast(node.Rotation());
  Vec3 scale = node.Scale();
  single.x = axes[0] * scale.x, single.y = axes[1] * scale.y, single.z = axes[2] * scale.z;
  single.at = node.Position();
}

void MeshPainter::Move(MeshRenderer& renderer) {
  size_t place = size_t(renderer.place);
  // The big mesh holds the vertices where the node was when the batch was made. Another move
  // number means that they no longer fit, so the renderer leaves the batch.
  if (things[place].indexCount > 0 && renderer.batched.moveNumber != renderer.node->MoveNumber())
    renderer.JoinBatch({});
  Place(place);
}

// Writes the parameters that differ from one thing to the next. A value of the renderer goes
// before one of the material, and that before the shader's default.
void MeshPainter::FillEach(size_t place) {
  static const Parameter opacity("_Opacity");
  Thing& thing = things[place];
  float* numbers = &singles[place].each[0].x;
  // Reset first, since a shader need not have an opacity at all.
  thing.isFaint = false;
  for (const ShaderParameter& parameter : thing.shader->Parameters()) {
    if (parameter.slot < 0) continue;
    const ParameterValues::Value* value = thing.renderer->Values().Find(parameter.name);
    if (!value) value = thing.material->Values().Find(parameter.name);
    const Vec4& vector = value ? value->vector : parameter.value;
    int count = parameter.kind == ShaderParameter::Kind::Float ? 1 : 4;
    // A slot counts single floats across the whole of `each`: a Float in slot 5 lands in
    // each[1].y, a vector in slot 4 fills each[1].
    std::copy_n(&vector.x, count, numbers + parameter.slot);
    // An opacity of 0.5 makes a thing faint only if its shader does not blend anyway; one that
    // blends becomes a sheet by its shader.
    if (parameter.name == opacity) thing.isFaint = vector.x < 0.999f && thing.shader->blend == Blend::Off;
  }
}

void MeshPainter::Refresh(size_t place) {
  Thing& thing = things[place];
  MeshRenderer& renderer = *thing.renderer;
  thing.isOld = false;
  const MeshRenderer::Batched& batched = renderer.batched;
  // The first index is part of the sorting key, so a new stretch can call for another place in the
  // order.
  if (thing.firstIndex != batched.firstIndex || thing.indexCount != batched.indexCount) isUnsorted = true;
  thing.firstIndex = batched.firstIndex, thing.indexCount = batched.indexCount;
  thing.mesh = batched.mesh ? batched.mesh.Get() : renderer.GetMesh();
  thing.material = &renderer.GetMaterial();
  thing.shader = &thing.material->GetShader();
  thing.version = thing.material->Values().Version();
  if (thing.family != thing.material->Family()) isUnsorted = true;
  thing.family = thing.material->Family();
  flags[place] = uint8_t((renderer.IsVisible() && thing.mesh ? Shown : 0) |
                         (renderer.CastsShadow() && thing.shader->castsShadow ? Casts : 0));
  thing.receivesShadow = renderer.ReceivesShadow(), thing.outline = renderer.Outline();
  // Comes after the index count is set, because Place decides by it whether the thing has axes of
  // its own.
  Place(place);
  FillEach(place);
}

void MeshPainter::Sort() {
  isUnsorted = false;
  order.resize(things.size());
  for (uint32_t i = 0; i < order.size(); ++i) order[i] = i;
  auto key = [&](uint32_t i) {
    const Thing& thing = things[i];
    // Things that can share a group become neighbours, and the stretches of one big mesh stand in
    // rising order, as AddToGroup needs to join them.
    return std::tuple(thing.shader, thing.mesh.Get(), thing.family, thing.firstIndex);
  };
  std::sort(order.begin(), order.end(), [&](uint32_t a, uint32_t b) { return key(a) < key(b); });
}

// Only the last group is tried, so how much is joined depends on the order in which places come
// in.
void MeshPainter::AddToGroup(SeenBy seenBy, size_t place, float distance) {
  const Thing& thing = things[place];
  const Single& single = singles[place];
  Group* last = groups.empty() ? nullptr : &groups.back();
  bool fits = last && last->seenBy == seenBy && last->mesh == thing.mesh.Get() && last->isFaint == thing.isFaint &&
              last->receivesShadow == thing.receivesShadow && last->outline == thing.outline &&
              last->material->Family() == thing.family;
  if (fits && thing.indexCount == 0) {
    ++last->count;
  } else if (fits && last->firstIndex + last->indexCount == thing.firstIndex &&
             std::memcmp(&gathered[last->first], &single, sizeof single) == 0) {
    last->indexCount += thing.indexCount;  // the next stretch of one big mesh
    return;
  } else {
    // The group's start is the size of `gathered` before its first Single is added below.
    groups.push_back({seenBy, thing.mesh.Get(), thing.material.Get(), gathered.size(), 1, thing.firstIndex,
                      thing.indexCount, distance, thing.isFaint, thing.receivesShadow, thing.outline});
  }
  gathered.push_back(single);
}

void MeshPainter::GatherFor(SeenBy seenBy, Vec3 eye) {
  byDistance.clear();
  for (uint32_t place : order) {
    if (!(seen[place] & seenBy)) continue;
    const Thing& thing = things[place];
    if (thing.shader->blend == Blend::Off && !thing.isFaint)
      AddToGroup(seenBy, place, 0);
    else if (seenBy != byShadows || thing.isFaint)
      byDistance.emplace_back(glm::distance(bounds[place].Center(), eye), place);
  }
  // Lower shader orders go first, and within one order the farthest, so that nearer things blend
  // over those behind. Distances 5 and 9 of order 0 and 20 of order 1 are drawn as 9, 5, 20.
  std::sort(byDistance.begin(), byDistance.end(), [&](auto& a, auto& b) {
    int below = things[a.second].shader->order, above = things[b.second].shader->order;
    return below != above ? below < above : a.first > b.first;
  });
  for (auto [distance, place] : byDistance) AddToGroup(seenBy, place, distance);
}

void MeshPainter::Gather() {
  for (Node* node : moves.TakeMoved())
    for (Component* component : node->Components())
      if (auto* renderer = CastTable<MeshRenderer>::Cast(component); renderer && renderer->place >= 0) Move(*renderer);
  groups.clear(), gathered.clear();
  for (size_t i = 0; i < things.size(); ++i) {
    Thing& thing = things[i];
    // Things are not told when a material changes its values, so its version is compared. This has
    // to come before the question of who sees it, as Refresh sets the bounds and flags.
    if (thing.isOld || !thing.material || thing.version != thing.material->Values().Version()) Refresh(i);
    bool shown = flags[i] & Shown && thing.mesh;
    seen[i] = shown ? onlookers.WhoSees(bounds[i], layers[i], flags[i] & Casts) : 0;
  }
  if (isUnsorted) Sort();
  // Shot i has bit i, so shot 2 is 4. Bit 31 belongs to the shadows, which is why there can be no
  // more than 31 shots.
  for (size_t i = 0; i < onlookers.shots.size(); ++i) GatherFor(1u << i, onlookers.shots[i].view.eye);
  if (onlookers.shadows) GatherFor(byShadows, onlookers.shadows->eye);
  if (!gathered.empty()) stream.Upload(GL_ARRAY_BUFFER, gathered.data(), gathered.size() * sizeof(Single));
}

void MeshPainter::Draw(const Group& group, Pass pass) {
  group.material->Use(Geometry::Mesh, pass);
  Gpu::SunlitOnly onlySun(!group.receivesShadow && pass == Pass::Color);
  Gpu::UseVertices(group.mesh->Vertices());
  glBindBuffer(GL_ARRAY_BUFFER, stream.Name());
  // The draw call takes no first instance, so the start of the group goes into the pointers. They
  // refer to the buffer bound at that moment, so the stream has to be bound before.
  auto at = [&](size_t place) { return reinterpret_cast<void*>(group.first * sizeof(Single) + place); };
  for (GLuint i = 0; i < 4; ++i)
    glVertexAttribPointer(4 + i, 3, GL_FLOAT, GL_FALSE, sizeof(Single), at(i * sizeof(Vec3)));
  for (GLuint i = 0; i < Shader::eachSlots; ++i)
    glVertexAttribPointer(8 + i, 4, GL_FLOAT, GL_FALSE, sizeof(Single), at(offsetof(Single, each) + i * sizeof(Vec4)));
  const MeshData& data = group.mesh->Data();
  int corners = int(group.indexCount ? group.indexCount : data.indices.size());
  // The start is in bytes: with four to an index, firstIndex 36 is byte 144.
  glDrawElementsInstanced(GL_TRIANGLES, corners, GL_UNSIGNED_INT,
                          reinterpret_cast<void*>(size_t(group.firstIndex) * sizeof(uint32_t)), GLsizei(group.count));
  Gpu::CountDraw(group.indexCount ? corners : int(data.vertices.size()), corners / 3, int(group.count));
}

void MeshPainter::DrawSolid(SeenBy seenBy, Pass pass, Which which) {
  for (const Group& group : groups) {
    const Shader& shader = group.material->GetShader();
    bool isLate = shader.order > 0;
    if (group.seenBy != seenBy || group.isFaint || shader.blend != Blend::Off) continue;
    if (group.material->IsLeftOut()) continue;
    // Early and late are told apart for colour alone; the other passes draw both at once, whatever
    // `which` says.
    if (pass == Pass::Color && isLate != (which == Which::Late)) continue;
    if (pass == Pass::Outline && !shader.hasOutline) continue;
    if (pass == Pass::Color) Gpu::SetFaces(shader.faces);
    Draw(group, pass);
  }
}

void MeshPainter::AddOutlines(SeenBy seenBy, std::vector<const OutlineRenderer*>& outlines) const {
  for (const Group& group : groups)
    if (group.seenBy == seenBy) AddOutline(group.outline, outlines);
}

void MeshPainter::DrawChosen(SeenBy seenBy, const OutlineRenderer* outline) {
  for (const Group& group : groups)
    if (group.seenBy == seenBy && group.outline == outline) Draw(group, Pass::Mask);
}

// The index handed out is that of the group, so a sheet is good only until the next Gather clears
// the groups.
void MeshPainter::AddSheets(SeenBy seenBy, std::vector<Sheet>& sheets) {
  for (size_t i = 0; i < groups.size(); ++i) {
    const Shader& shader = groups[i].material->GetShader();
    if (groups[i].seenBy == seenBy && (groups[i].isFaint || shader.blend != Blend::Off))
      sheets.push_back({shader.order, groups[i].distance, this, i});
  }
}

void MeshPainter::DrawSheet(size_t index) {
  const Group& group = groups[index];
  const Shader& shader = group.material->GetShader();
  Gpu::SetFaces(shader.faces);
  // Its own back must not show through its front.
  if (group.isFaint) Gpu::DrawOnlyDepth([&] { Draw(group, Pass::Mask); });
  // FillEach calls only things faint whose shader does not blend, so the blending has to be chosen
  // here.
  Gpu::SetBlend(group.isFaint ? Blend::Alpha : shader.blend);
  Gpu::SetDepth(true, false);
  Draw(group, Pass::Color);
}

}  // namespace Engine
