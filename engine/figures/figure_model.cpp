/*
 * Turns the joints and parts written in content into flat lists that can be posed and drawn
 * without looking up names. The steps of loading build on each other: parts need the finished
 * skeleton, the reach of loose joints needs the parts, and the size needs both. Clips are matched
 * to joints later, when each is first bound, and the result is kept until the model loads again.
 */
#include "engine/figures/figure_model.h"

#include "engine/data/json.h"
#include "engine/figures/palette.h"

namespace Engine {

constexpr const char* ground = "root";  // the joint under all others

static Vec3 Mirrored(Vec3 place) { return {-place.x, place.y, place.z}; }
// Mirrors at the plane x = 0: a turn around x stays, those around y and z change direction.
static Quat Mirrored(const Quat& turn) { return {turn.w, turn.x, -turn.y, -turn.z}; }

void FigureModel::OnLoaded() {
  // They hold numbers of joints, which a new skeleton may give to others.
  bindings.clear();
  BuildSkeleton();
  BuildBody();
  FindReach();
  Measure();
}

// ---- joints

void FigureModel::BuildSkeleton() {
  skeleton.clear();
  // Always number 0 and the only one without a parent; whatever names no joint to be on ends up
  // here.
  skeleton.push_back({ground, -1, false, Vec3(0), Quat(1, 0, 0, 0), Vec3(1), 0, Vec3(0)});
  std::vector<std::string> above;
  for (auto& [name, joint] : joints) AddJoint(name, above);
  hasLoose = std::any_of(skeleton.begin(), skeleton.end(), [](const Joint& joint) { return joint.loose > 0; });
}

// Adds the joint it hangs on first, so a parent's number is always below its child's, and one pass
// from front to back can chain places. `above` holds the names still being added: if a is on b and
// b on a, the chain a, b meets a again and throws instead of running on forever.
void FigureModel::AddJoint(const std::string& name, std::vector<std::string>& above) {
  // Already there as the parent of an earlier one.
  if (FindJoint(name) >= 0) return;
  const FigureJoint* joint = joints.Find(name);
  if (!joint) throw DataError("the joint " + above.back() + " hangs on " + name + ", which does not exist");
  if (std::find(above.begin(), above.end(), name) != above.end())
    throw DataError("the joint " + name + " hangs on itself");

  above.push_back(name);
  const std::string& on = joint->on.empty() ? ground : joint->on;
  if (FindJoint(on) < 0) AddJoint(on, above);
  above.pop_back();

  // The right one is as written, the left one mirrored.
  for (bool left : {false, true}) {
    if (left && !joint->pair) break;
    std::string side = !joint->pair ? "" : left ? "Left" : "Right";
    int parent = FindJoint(on + side);
    // `handLeft` goes on `armLeft` if the arm is a pair, but both hands go on a single `chest`.
    if (parent < 0) parent = FindJoint(on);
    Quat turn = FromDegrees(joint->turn);
    skeleton.push_back({name + side, parent, left, left ? Mirrored(joint->at) : joint->at, left ? Mirrored(turn) : turn,
                        joint->scale, joint->loose, Vec3(0)});
  }
}

int FigureModel::FindJoint(std::string_view name) const {
  // Exact names go first, so a joint that is really called `arm` wins over `armRight`.
  for (size_t i = 0; i < skeleton.size(); ++i)
    if (skeleton[i].name == name) return int(i);
  for (size_t i = 0; i < skeleton.size(); ++i)
    if (skeleton[i].name.starts_with(name) && std::string_view(skeleton[i].name).substr(name.size()) == "Right")
      return int(i);
  return -1;
}

const FigureModel::Binding& FigureModel::Bind(const Clip& clip) const {
  // The spare 16 save growing for every new clip: number 20 makes 37 places.
  if (size_t(clip.number) >= bindings.size()) bindings.resize(size_t(clip.number) + 16);
  // Each binding is an allocation of its own, so references given out earlier survive when the
  // list grows.
  std::unique_ptr<Binding>& binding = bindings[size_t(clip.number)];
  if (!binding) {
    binding = std::make_unique<Binding>();
    const std::vector<std::string>& moved = clip.table.Joints();
    for (size_t place = 0; place < moved.size(); ++place)
      for (size_t joint = 0; joint < skeleton.size(); ++joint) {
        const std::string& name = skeleton[joint].name;
        // One `arm` in the clip gives two pairs, for the right and the left one.
        if (name == moved[place] || name == moved[place] + "Right" || name == moved[place] + "Left")
          binding->emplace_back(int(place), int(joint));
      }
  }
  return *binding;
}

// ---- parts

void FigureModel::BuildBody() {
  body.clear();
  for (auto& [name, part] : parts) {
    if (part.hidden) continue;
    const std::string& on = part.on.empty() ? ground : part.on;
    int joint = FindJoint(on);
    if (joint < 0) throw DataError("the part " + name + " is on " + on + ", which is no joint");
    AddCopies(part, joint);
    // Another name than the one asked for means that `arm` was found as `armRight`, so the left
    // one gets its copies too.
    if (skeleton[size_t(joint)].name != on) AddCopies(part, FindJoint(part.on + "Left"));
  }
}

// Three with a step of 1 lie at -1, 0 and 1, four at -1.5, -0.5, 0.5 and 1.5.
static Vec3 FromMiddle(int index, int count, Vec3 step) { return step * (float(index) - float(count - 1) / 2); }

void FigureModel::AddCopies(const FigurePart& part, int joint) {
  for (int line = 0; line < part.rows.count; ++line) {
    const bool overGaps = part.bond && line % 2;
    // One fewer in every second line puts the rest over the gaps: below three at -1, 0 and 1 lie
    // four from -1.5 to 1.5.
    const int count = part.row.count - (overGaps && part.row.count > 1);
    const Vec3 middle = part.at + FromMiddle(line, part.rows.count, part.rows.step);
    for (int spoke = 0; spoke < part.ring; ++spoke) {
      // A ring with a single part per row has no count to lower, so it turns by half a step: 22.5
      // degrees with 8 around.
      const float round = (float(spoke) + (overGaps && part.row.count == 1 ? 0.5f : 0)) / float(part.ring);
      const Quat around = FromDegrees({0, 360 * round, 0});
      for (int i = 0; i < count; ++i)
        body.push_back(Build(part, joint, around * (middle + FromMiddle(i, count, part.row.step)),
                             around * FromDegrees(part.turn)));
    }
  }
}

/// From 0 to 1, far from that of its neighbours, and always the same.
static float Scattered(size_t number) { return float(number * number * 7 % 11) / 10; }

FigureModel::BodyPart FigureModel::Build(const FigurePart& part, int joint, Vec3 at, const Quat& turn) const {
  auto byte = [](float share) { return uint8_t(std::clamp(share, 0.0f, 1.0f) * 255); };
  const Palette& palette = Palette::Get();
  BodyPart built{joint, part.shape, {at, turn, part.size}, {}};
  // Copies arrive as on the right side and are mirrored only here, within their joint.
  if (skeleton[size_t(joint)].isLeft) built.place = {Mirrored(at), Mirrored(turn), part.size};
  const Color color = palette.Find(part.color, &colors);
  // Goes by the part's number in the body, so adding or hiding an earlier part changes the shades
  // of later ones. With `vary` 0.2, number 3 scatters to 0.8 and keeps 0.84 of its light.
  const float light = 1 - part.vary * Scattered(body.size());
  built.look.color = Pack(Color{color.r * light, color.g * light, color.b * light, color.a});
  built.look.accent = Pack(palette.Find(part.eyes, &colors));
  // A face of the model's own replaces the named one, but only on parts that have a face at all.
  built.look.face = part.face != Face::None && face ? face->Number(colors) : uint8_t(part.face);
  built.look.glow = byte(part.glow);
  built.look.gloss = byte(part.gloss);
  return built;
}

/// A loose joint swings by the middle of its own parts, or else of the next joint's.
void FigureModel::FindReach() {
  for (size_t i = 0; i < skeleton.size(); ++i) {
    if (skeleton[i].loose <= 0) continue;
    Vec3 sum(0);
    float count = 0;
    for (const BodyPart& part : body)
      if (part.joint == int(i)) sum += part.place.at, ++count;
    for (const Joint& next : skeleton)
      if (next.parent == int(i)) sum += next.at, ++count;
    // Parts and next joints share one mean: one at 0.2 and one at 0.6 along an axis give 0.4. With
    // nothing there, or all of it balanced around the joint, there is no direction to swing in,
    // and the joint becomes stiff; this also avoids dividing by a count of 0.
    if (glm::length(sum) > 0.01f)
      skeleton[i].reach = sum / count;
    else
      skeleton[i].loose = 0;
  }
}

void FigureModel::Measure() {
  std::vector<Affine> places;
  for (const Joint& joint : skeleton) {
    Affine own(joint.at, joint.turn, joint.scale);
    places.push_back(joint.parent < 0 ? own : places[size_t(joint.parent)] * own);
  }
  // Inside out, so that the first part sets both corners.
  size = {Vec3(1e9f), Vec3(-1e9f)};
  for (const BodyPart& part : body) {
    Affine place = places[size_t(part.joint)] * part.place;
    // Shapes count as 1 wide before their size, so half of each axis is what they reach.
    Vec3 half = (glm::abs(place.x) + glm::abs(place.y) + glm::abs(place.z)) * 0.5f;
    size.Include({place.at - half, place.at + half});
  }
  // An empty body would leave the box inside out.
  size = body.empty() ? Bounds() : Bounds{size.min * scale, size.max * scale};
}

}  // namespace Engine
