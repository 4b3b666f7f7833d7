/// Pictures of figures for the interface: the sprite portraits/heroes/arthur shows the head of figures/heroes/arthur.
/// It is taken in the frame after it was loaded.
#include "engine/figures/figure.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/light.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/window.h"
#include "engine/loop/loop.h"
#include "engine/scenes/node.h"

namespace Engine {

constexpr int side = 384;                  // pixels
constexpr float angle = 20;                // of the camera
constexpr Vec3 fromFront{0.35f, 0.2f, 1};  // where it stands, as the figure sees it
constexpr Vec3 lightFall{-0.45f, -0.6f, -0.8f};
constexpr float room = 0.7f;  // from the middle of the picture to its edge, in sizes of the head

namespace {

struct Portrait {
  Ref<Texture> picture;
  std::string figure;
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
    camera->texture->Resize(Int2(side));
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
    const Affine head = sitter->JointPlace("head");
    const float size = glm::length(head.y);
    const Vec3 middle = head.at + Vec3(0, 0.3f * size, 0);
    camera->node->SetPosition(middle + glm::normalize(fromFront) * (room * size / std::tan(angle / 2 * toRadians)));
    camera->node->LookAt(middle);
  }

  Node* place = NewNode("Portrait");
  Figure* sitter;
  Camera* camera;
};

std::vector<Portrait>& Waiting() {
  static auto* waiting = new std::vector<Portrait>;
  return *waiting;
}

void TakeAll() {
  if (Waiting().empty() || !Window::BeginFrame()) return;
  for (const Portrait& next : std::exchange(Waiting(), {}))
    if (next.picture) next.picture->Set(Studio(next.figure).Take());
}

Asset* Make(std::string_view figure) {
  auto* picture = NewAsset<Texture>();
  picture->shrinks = true;
  picture->Set({Int2(1), {0, 0, 0, 0}});
  Waiting().push_back({picture, std::string(figure)});
  auto* sprite = new Sprite;
  sprite->texture = picture;
  return sprite;
}

const AtPhase takingPortraits(Phase::Cameras, TakeAll);
const bool portraitsAreKnown =
    AssetFolder::Register({.folder = "portraits", .type = &TypeOf<Sprite>, .make = &Make, .from = "figures"});

}  // namespace

}  // namespace Engine
