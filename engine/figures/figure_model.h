/// What heroes, monsters, buildings and things look like: a few rounded parts on joints.
///
///   # content/figures/heroes/arthur.yaml
///   extends: bodies/two_legged
///   colors: { skin: peach, cloth: blue, metal: steel }
///   joints:
///     head: { scale: 1.1 }
///   parts:
///     helmet: { on: head, shape: HalfSphere, color: metal, size: [0.8, 0.6, 0.8], at: [0, 0.4, 0] }
///     sword: { on: handRight, shape: Box, color: metal light, size: [0.1, 0.9, 0.2], at: [0, 0.5, 0] }
///
/// It stands on the ground at its origin and looks along z. Effects and weapons go to joints by their names.
#pragma once
#include "engine/animation/clip.h"
#include "engine/figures/affine.h"
#include "engine/figures/face_look.h"
#include "engine/graphics/parts.h"

namespace Engine {

struct FigureJoint {
  std::string on;  // the joint it hangs on; without one it is `root`, the ground under the figure
  Vec3 at{0};
  Vec3 turn{0};
  Vec3 scale{1};
  /// There are two of it, `armRight` as written and `armLeft` on the other side. What is put on `arm` is on both.
  bool pair = false;
  /// How far it trails behind when the figure moves: hair, capes, ears, tails. 0 is stiff, 1 like cloth.
  float loose = 0;
  FIELDS(FigureJoint, on, at, turn, scale, pair, loose)
};

/// So many of a part, each a step from the last, with the part's own place as their middle.
struct PartRow {
  int count = 1;
  Vec3 step{0};
  FIELDS(PartRow, count, step)
};

struct FigurePart {
  std::string on;
  Shape shape = Shape::Sphere;
  /// One of the figure's colours or of the palette, also "cloth dark", "cloth light"; or "#ff8800".
  std::string color = "main";
  Vec3 size{0.3f};
  Vec3 at{0};
  Vec3 turn{0};
  Face face = Face::None;
  std::string eyes = "ink";
  float glow = 0;   // shines by itself
  float gloss = 0;  // like metal
  bool hidden = false;
  // Many of it: planks, shingles, stones, spokes.
  PartRow row, rows;
  int ring = 1;       // all of that so many times around the joint's y axis
  bool bond = false;  // every second of the `rows` lies over the gaps of its neighbours
  float vary = 0;     // each is darker by up to this part
  FIELDS(FigurePart, on, shape, color, size, at, turn, face, eyes, glow, gloss, hidden, row, rows, ring, bond, vary)
};

class FigureModel : public Asset {
public:
  float scale = 1;
  Ref<ClipSet> clips;
  Map<std::string, std::string> colors;
  Map<std::string, FigureJoint> joints;
  Map<std::string, FigurePart> parts;
  /// Worn by all parts with a face, whichever they name.
  std::optional<FaceLook> face;
  int pictureSide = 384;  // pixels, where the interface shows it
  FIELDS(FigureModel, scale, clips, colors, joints, parts, face, pictureSide)

  /// Ready to be drawn: joints in an order in which each comes after the one it hangs on.
  struct Joint {
    std::string name;
    int parent;  // -1 of the ground
    bool isLeft;
    Vec3 at;
    Quat turn;
    Vec3 scale;
    float loose;
    Vec3 reach;  // from a loose joint to the middle of what trails there
  };
  struct BodyPart {
    int joint;
    Shape shape;
    Affine place;
    Part look;
  };
  const std::vector<Joint>& Skeleton() const { return skeleton; }
  const std::vector<BodyPart>& Body() const { return body; }
  /// -1 when there is none. `arm` finds `armRight`.
  int FindJoint(std::string_view name) const;
  /// At rest.
  const Bounds& Size() const { return size; }
  bool HasLooseJoints() const { return hasLoose; }

  /// Which joints of this body a clip moves: pairs of (place in the clip, joint).
  using Binding = std::vector<std::pair<int, int>>;
  const Binding& Bind(const Clip& clip) const;

  void OnLoaded() override;

private:
  void BuildSkeleton();
  void AddJoint(const std::string& name, std::vector<std::string>& above);
  void BuildBody();
  void AddCopies(const FigurePart& part, int joint);
  BodyPart Build(const FigurePart& part, int joint, Vec3 at, const Quat& turn) const;
  void FindReach();
  void Measure();

  std::vector<Joint> skeleton;
  std::vector<BodyPart> body;
  Bounds size;
  bool hasLoose = false;
  mutable std::vector<std::unique_ptr<Binding>> bindings;  // by number of the clip
};
ASSET_FOLDER(figures, FigureModel)

}  // namespace Engine
