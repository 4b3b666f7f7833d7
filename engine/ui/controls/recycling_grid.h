/// Long lists of which only those cells exist that can be seen. A cell is a component on a template, and the grid
/// itself a class of its own:
///
///   class GearCell : public GridCell<Gear, GearList> {
///   public:
///     void UpdateContent(const Gear& gear) override { icon->SetSprite(gear.icon); }
///     FIELDS(GearCell, icon)
///   };
///   class GearGrid : public RecyclingGrid<GearCell> { FIELDS(GearGrid) };
#pragma once
#include "engine/ui/controls/scroll_view.h"

namespace Engine {

/// Cells in rows from the top left, as many side by side as there is room for.
class AnyRecyclingGrid : public ScrollView {
public:
  /// One less than the steps (a cell and the gap behind it) that it takes to fill the width.
  int ColumnCount() const;
  void SetCells(const Ref<Node>& model, Vec2 size, Vec2 spacing);
  /// Binds all cells that can be seen anew.
  void Refresh();
  /// How far below the top of the content the middle of an item lies.
  float MiddleOf(int item) const;

  void OnFrame() override;

protected:
  void SetCount(int items);

  virtual void Create(Node& cell) = 0;
  virtual void Bind(Node& cell, int item) = 0;
  virtual void SetVisible(Node& cell, bool visible) = 0;

private:
  struct Made {
    Ref<Node> node;
    int item = -1;  // that it shows now
    bool isVisible = false;
  };
  void FitContent();
  void Arrange();
  Made& TakeCell();
  void ShowItem(int item, int columns);
  Vec2 Step() const { return cellSize + spacing; }

  Ref<Node> cell;  // the model of all cells: a template, or an object that hides from then on
  Vec2 cellSize{100};
  Vec2 spacing{0};
  Edges padding;
  FIELDS(AnyRecyclingGrid, cell, cellSize, spacing, padding)

  std::vector<Made> made;
  int count = 0;
  int firstShown = 0, endShown = 0, columnsShown = -1;
};

/// One cell, which shows other items as the grid scrolls. All cells of a grid share its context.
template <class ItemType, class ContextType>
class GridCell : public Component {
public:
  using Item = ItemType;
  using Context = ContextType;

  virtual void Initialize() {}  // once, when the grid has made it
  virtual void UpdateContent(const Item& item) = 0;
  virtual void SetVisible(bool visible) { node->SetActive(visible); }

  Context* context = nullptr;
  int index = -1;
};

template <class Cell>
class RecyclingGrid : public AnyRecyclingGrid {
public:
  using Item = typename Cell::Item;

  typename Cell::Context context;

  const std::vector<Item>& Items() const { return items; }
  void SetItems(std::vector<Item> next) {
    items = std::move(next);
    SetCount(int(items.size()));
  }

private:
  void Create(Node& node) override {
    Cell& cell = *node.Get<Cell>();
    cell.context = &context;
    cell.Initialize();
  }
  void Bind(Node& node, int item) override {
    Cell& cell = *node.Get<Cell>();
    cell.index = item;
    cell.UpdateContent(items[item]);
  }
  void SetVisible(Node& node, bool visible) override { node.Get<Cell>()->SetVisible(visible); }

  std::vector<Item> items;
};

}  // namespace Engine
