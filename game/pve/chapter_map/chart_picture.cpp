#include "game/pve/chapter_map/chart_picture.h"

#include "engine/particles/stamps.h"
#include "engine/time/clock.h"

namespace Varnholt {

Material& ChartPicture::Own() {
  if (!own) {
    own = NewAsset<Material>();
    own->CopyFrom(*material);
  }
  return *own;
}

void ChartPicture::ShapeCoast(int number) {
  // A wave around the island: so high in parts of its radius, and turned further with each number.
  auto wave = [number](float height, float turn) {
    const float angle = turn * float(number + 1);
    return Vec2(std::cos(angle), std::sin(angle)) * height;
  };
  Own().SetVector("_Outline", {wave(0.06f, 2.4f), wave(0.08f, 1.7f)});
  Own().SetVector("_Bays", {wave(0.075f, 4.1f), wave(0.035f, 0.9f)});
}

void ChartPicture::OnFrame() { Own().SetFloat("_Seconds", seconds += Time::FrameUnscaled()); }

void ChartPicture::Draw(DrawList& list) {
  Own().SetVector("_Size", {Box().size, 0, 0});
  list.Image(Box(), StampTexture(), Own());  // the material asks for no picture: any will do
}

}  // namespace Varnholt
