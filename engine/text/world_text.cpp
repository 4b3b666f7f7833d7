/*
 * Draws texts that stand in the scene. Enabled components are in one shared list; for each view,
 * those on its layers are sorted from far to near and put into one draw list. Setters only store,
 * and the layout is brought up to date when drawing or Box asks for it.
 */
#include "engine/text/world_text.h"

#include "engine/graphics/picture.h"

namespace Engine {

/// Those that show, drawn together over everything else that a camera sees.
class WorldTexts {
public:
  static void Draw(const View* view) {
    static DrawList list;
    static std::vector<std::pair<float, size_t>> order;  // the farthest first
    if (!view || all.empty()) return;
    order.clear();
    Vec3 ahead = view->turn * forward;
    // The distance ahead is negated so that an ascending sort puts the farthest first: 10 ahead is
    // -10 and comes before -2. The view's own position is left out, since it would shift all of
    // them equally.
    for (size_t i = 0; i < all.size(); ++i)
      if (view->layers.Has(all[i]->node->GetLayer())) order.emplace_back(-glm::dot(all[i]->node->Position(), ahead), i);
    std::sort(order.begin(), order.end());
    list.Clear();
    for (auto [distance, i] : order) Add(list, *all[i], *view);
    list.Draw(view->ToClip(), Int2(view->pixels));
  }

  static inline std::vector<WorldText*> all;

private:
  static void Add(DrawList& list, WorldText& text, const View& view) {
    static const TextLook plain;
    Vec3 scale = text.node->Scale();
    Quat turn = text.facesCamera ? view.turn : text.node->Rotation();
    list.place = glm::scale(glm::translate(Mat4(1), text.node->Position()) * glm::mat4_cast(turn), scale);
    list.alpha = text.alpha;
    list.Text(Vec2(0), text.Letters(), text.look ? *text.look : plain, text.colors);
  }
};
static const AtCanvases drawing(&WorldTexts::Draw);

WorldText::WorldText() {
  style.size = 1;
  // The room is empty, so wrapping at its width would leave about one glyph a line.
  style.wrap = false;
}

void WorldText::SetText(std::string next) { text = std::move(next); }
void WorldText::SetStyle(const TextStyle& next) { style = next; }

const TextLayout& WorldText::Letters() {
  // In a room of no size, centred text lies around the origin: a box of 4 by 1 begins at (-2,
  // -0.5).
  letters.Set(text, style, Vec2(0));
  return letters;
}

Rect WorldText::Box() { return Letters().Box(); }

void WorldText::OnEnable() { WorldTexts::all.push_back(this); }
void WorldText::OnDisable() { std::erase(WorldTexts::all, this); }

}  // namespace Engine
