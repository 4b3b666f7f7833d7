/// Pictures of figures for the interface: the sprite portraits/heroes/arthur shows the head of figures/heroes/arthur,
/// and all of whatever has no face there.
/// It is taken soon after it was first drawn, one in a frame: first whatever is on the screen now.
#include "engine/figures/portrait.h"

#include "engine/assets/asset_store.h"
#include "engine/figures/figure.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/light.h"
#include "engine/graphics/outline_renderer.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/window.h"
#include "engine/loop/loop.h"
#include "engine/scenes/node.h"

namespace Engine {

constexpr float angle = 20;                // of the camera
constexpr Vec3 fromFront{0.35f, 0.2f, 1};  // where it stands, as the figure sees it
constexpr Vec3 lightFall{-0.45f, -0.6f, -0.8f};
// From the middle of the picture to its edge, in heights of the head. High hats get more.
constexpr float room = 1, mostRoom = 1.45f;
constexpr Vec3 fromOnHigh{0.45f, 0.6f, 1};  // for what has no face
constexpr float roomAround = 1.2f;          // from its middle, in parts of what it fills
constexpr float lineWidth = 1 / 64.0f;      // around it, as icons have one; in parts of the picture
constexpr Color lineColor = Color::Hex(0x1b2340);

namespace {

class Portrait : public Texture {
public:
  explicit Portrait(std::string_view figure) : figure(figure) {
    shrinks = true;
    Set({Int2(1), {0, 0, 0, 0}});
  }
  unsigned Number() const override {
    lastWanted = Time::FrameCount();
    return Texture::Number();
  }

  const std::string figure;
  mutable int lastWanted = -1;  // the frame that drew it
};

/// Lonely places where figures are seen by one camera for a moment.
class Studio {
public:
  explicit Studio(const std::string& figure) {
    place->SetPosition({2000, 0, 0});
    sitter = place->Add<Figure>();
    sitter->SetModel(&GetAsset<FigureModel>(figure));
    sitter->SetReceivesShadow(false);
    Node* lamp = NewNode("Lamp", place);
    lamp->SetForward(lightFall);
    lamp->Add<DirectionalLight>();
    lamp->Add<Atmosphere>();
    camera = NewNode("Camera", place)->Add<Camera>();
    camera->texture = NewAsset<CameraTexture>();
    camera->texture->Resize(Int2(sitter->Model()->pictureSide));
    camera->background = {0, 0, 0, 0};
    camera->angle = angle;
    Aim();
  }
  ~Studio() {
    Destroy(camera->texture.Get());
    DestroyNow(place);
  }
  Image Take() {
    DrawApart(*camera);
    return camera->texture->Read();
  }

private:
  void Aim() {
    const std::optional<Affine> face = Face();
    if (!face) return AimAtAll();
    const Affine& head = *face;
    const float size = glm::length(head.y);
    const Vec3 middle = head.at + Vec3(0, 0.06f * size, 0);
    const float reach = std::clamp(TopOfHat() - middle.y, room * size, mostRoom * size);
    Show(middle, reach, fromFront);
  }
  void AimAtAll() {
    const Vec3 back = Normalized(fromOnHigh), right = Normalized(glm::cross(up, back)), top = glm::cross(back, right);
    Vec2 least(1e9f), most(-1e9f);
    for (const FigureModel::BodyPart& part : sitter->Model()->Body()) {
      const Affine seen = Place(part);
      const Vec2 middle(glm::dot(seen.at, right), glm::dot(seen.at, top));
      const Vec2 half(HalfAlong(seen, right), HalfAlong(seen, top));
      least = glm::min(least, middle - half), most = glm::max(most, middle + half);
    }
    const Vec2 middle = (least + most) / 2.0f, half = (most - least) / 2.0f;
    const float depth = glm::dot(place->Position() + sitter->Model()->Size().Center(), back);
    Show(right * middle.x + top * middle.y + back * depth, roomAround * std::max(half.x, half.y), fromOnHigh);
    DrawLine();
  }
  static float HalfAlong(const Affine& part, Vec3 way) {
    return glm::length(Vec3(glm::dot(part.x, way), glm::dot(part.y, way), glm::dot(part.z, way))) / 2;
  }
  void DrawLine() {
    auto* line = place->Add<OutlineRenderer>();
    line->color = lineColor, line->width = lineWidth * float(sitter->Model()->pictureSide);
    line->AddTarget(*sitter);
  }
  void Show(Vec3 middle, float reach, Vec3 from) {
    camera->node->SetPosition(middle + glm::normalize(from) * (reach / std::tan(angle / 2 * toRadians)));
    camera->node->LookAt(middle);
  }
  std::optional<Affine> Face() const {
    const FigureModel& model = *sitter->Model();
    const int joint = model.FindJoint("head");
    for (const FigureModel::BodyPart& part : model.Body())
      if (part.look.face && part.joint == joint) return Place(part);
    return {};
  }
  float TopOfHat() const {
    const FigureModel& model = *sitter->Model();
    float top = -1e9f;
    for (const FigureModel::BodyPart& part : model.Body()) {
      int joint = part.joint;
      while (joint >= 0 && model.Skeleton()[size_t(joint)].name != "head")
        joint = model.Skeleton()[size_t(joint)].parent;
      const Affine place = Place(part);
      if (joint >= 0) top = std::max(top, place.at.y + glm::length(Vec3(place.x.y, place.y.y, place.z.y)) / 2);
    }
    return top;
  }
  Affine Place(const FigureModel::BodyPart& part) const {
    return sitter->JointPlace(sitter->Model()->Skeleton()[size_t(part.joint)].name) * part.place;
  }

  Node* place = NewNode("Portrait");
  Figure* sitter;
  Camera* camera;
};

/// Those that nobody has seen yet.
std::vector<Ref<Portrait>>& Waiting() {
  static auto* waiting = new std::vector<Ref<Portrait>>;
  return *waiting;
}

bool TakeNext() {
  std::vector<Ref<Portrait>>& waiting = Waiting();
  std::erase_if(waiting, [](const Ref<Portrait>& one) { return !one; });
  auto isSooner = [](const Ref<Portrait>& a, const Ref<Portrait>& b) { return a->lastWanted > b->lastWanted; };
  const auto next = std::ranges::min_element(waiting, isSooner);
  if (next == waiting.end() || (*next)->lastWanted < 0 || !Window::BeginFrame()) return false;
  (*next)->Set(Studio((*next)->figure).Take());
  waiting.erase(next);
  return true;
}

Asset* Make(std::string_view figure) {
  auto* picture = new Portrait(figure);
  AssetStore::Get().Adopt(picture, "");
  Waiting().push_back(picture);
  auto* sprite = new Sprite;
  sprite->texture = picture;
  return sprite;
}

const AtPhase takingPortraits(Phase::Cameras, [] { TakeNext(); });
const bool portraitsAreKnown =
    AssetFolder::Register({.folder = "portraits", .type = &TypeOf<Sprite>, .make = &Make, .from = "figures"});

}  // namespace

bool TakeMissingPortraits() {
  const bool areSome = TakeNext();
  while (TakeNext()) {
  }
  return areSome;
}

}  // namespace Engine
