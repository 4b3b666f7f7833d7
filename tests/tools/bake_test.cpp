/*
 * Writes small YAML projects into a temporary folder, bakes them and checks either the loaded
 * objects or the text of the problems found. The types at the top carry reflected fields and
 * methods for that YAML to fill in and to name. A test writes its files first; Open then bakes
 * them and opens the pack for GetAsset, LoadAsset or LoadScene, while Bake hands back the
 * problems. Files changed after a bake take effect at the next one.
 */
#include "engine/assets/asset.h"
#include "engine/data/curve.h"
#include "engine/events/bound_call.h"
#include "engine/reflection/own.h"
#include "engine/ui/label.h"
#include "tests/engine/test_loop.h"
#include "tests/tools/test_content.h"

using namespace Engine;

namespace {

// Angry is 5 although it stands second, so its number and its position differ.
ENUM(Mood, Calm, Angry = 5)

struct Range {
  float min = 0, max = 0;
  FIELDS(Range, min, max)
};

// The virtual destructor lets a Burn be owned and destroyed as an Effect, and makes the
// dynamic_cast in the first test possible.
struct Effect {
  virtual ~Effect() = default;
  float chance = 1;
  FIELDS(Effect, chance)
};
struct Burn : Effect {
  float damage = 1;
  FIELDS(Burn, damage)
};

struct LocalizedText : Component {
  std::string key;
  FIELDS(LocalizedText, key)
};

class Bow : public Asset {
public:
  float range = 3;
  std::string title;
  Map<std::string, Range> arrows;
  Ref<Bow> better;
  FIELDS(Bow, range, title, arrows, better)
  void OnLoaded() override { ++loads; }
  // Absent from FIELDS, so content cannot set it. The first test expects one OnLoaded call for the
  // bow that its tower refers to.
  int loads = 0;
};
// Where a field's type is Bow, its name needs no folder: "longer" finds bows/longer.yaml.
ASSET_FOLDER(bows, Bow)

class TowerRules : public Asset {
public:
  int most = 1;
  FIELDS(TowerRules, most)
};

class Gauge : public Component {
public:
  Color color;
  std::string text;
  FIELDS(Gauge, color, text)
};

class Tower : public Component {
public:
  // Listed in METHODS, so that a click in YAML can call it by name with an argument, as in
  // Shoot(2).
  void Shoot(int arrows) { shot += arrows; }
  int shot = 0;

  float health = 100;
  Mood mood = Mood::Calm;
  Vec3 muzzle{0};
  Quat aim{1, 0, 0, 0};
  Ref<Node> top;
  Ref<Gauge> bar;
  Ref<Tower> bullet;
  Ref<Bow> bow;
  Ref<TowerRules> rules;
  AssetId<Bow> spare;
  // The type names no particular kind of asset, so the YAML gives the folder too: bows/long.
  Ref<Asset> anything;
  Range reach;
  std::vector<Own<Effect>> effects;
  Map<Mood, int> weights;
  Curve growth;
  LayerMask targets;
  std::vector<Ref<Node>> all;
  Map<Ref<Node>, int> ranks;
  Value extra;
  FIELDS(Tower, health, mood, muzzle, aim, top, bar, bullet, bow, rules, spare, anything, reach, effects, weights,
         growth, targets, all, ranks, extra)
  METHODS(Tower, Shoot)
};

class Mortar : public Tower {
public:
  float arc = 1;
  FIELDS(Mortar, arc)
};

class Knob : public Component {
public:
  BoundCalls click;
  FIELDS(Knob, click)
};

class Menu : public Component {
public:
  void Leave() { ++left; }
  int left = 0;
  FIELDS(Menu)
  METHODS(Menu, Leave)
};

// A parameter is a short name for a field deeper inside, and a look is a named set of parameter
// values: look: blue sets color to #0000ff, which goes on to Bar.Gauge.color. The references top
// and bar name children that are declared further down.
constexpr const char* towerYaml = R"(
tag: Enemy
layer: Building
components:
  - Tower: { health: 200, bar: Bar, top: Roof, reach: [1, 5], weights: { Angry: 3, Calm: 1 } }
children:
  - name: Roof
    place: [0, 2, 0]
  - name: Bar
    components: [Gauge]
parameters:
  color: Bar.Gauge.color
  look:
    red: { color: "#ff0000" }
    blue: { color: "#0000ff" }
)";

}  // namespace

TEST_CASE("a template becomes objects with all their fields") {
  TestContent content;
  content.Write("buildings/tower.yaml", towerYaml);
  content.Write("bows/long.yaml", "{ range: 7, arrows: { fire: [1, 2], ice: { max: 9 } } }");
  // Range 7 comes from long. The ice arrow gets min 3 and keeps max 9, and the empty fire entry
  // removes that arrow, which leaves one.
  content.Write("bows/longer.yaml",
                "{ extends: long, title: Longer, better: long, arrows: { ice: { min: 3 }, fire: } }");
  content.Write("settings/rules.yaml", "TowerRules: { most: 4 }");
  // Lays its values over those of the tower: reach { max: 8 } on [1, 5] gives 1 to 8, and Roof
  // gains a Flag but keeps its inherited place. The last entry of all is the name of this template
  // and means its own root.
  content.Write("buildings/archer_tower.yaml", R"(
extends: buildings/tower
look: blue
static: true
components:
  - Tower:
      mood: angry
      muzzle: [0, 1.5, 0.25]
      aim: 90
      bullet: buildings/tower
      bow: longer
      rules: rules
      spare: long
      anything: bows/long
      reach: { max: 8 }
      effects:
        - Burn: { damage: 4, chance: 0.5 }
        - Effect
      growth: [[0, 1], [2, 3]]
      targets: [Player, Building]
      all: [Roof, Roof/Flag, archer_tower]
      ranks: { Bar: 2, Roof: 1 }
      extra: { any: [1, two] }
children:
  - name: Roof
    children:
      - name: Flag
        active: false
        scale: 2
)");
  TestLoop loop;
  content.Open();
  Load<Node> load = LoadAsset<Node>("buildings/archer_tower");
  CHECK(load.State() == LoadState::Pending);
  loop.Frame();
  REQUIRE(load.IsDone());
  Node& node = *load.Result();
  CHECK(node.IsTemplate());
  CHECK(node.name == "archer_tower");
  CHECK(node.tag == Tag("Enemy"));
  CHECK(node.GetLayer() == Layer("Building"));
  CHECK(node.isStatic);

  Tower& tower = *node.Get<Tower>();
  CHECK(tower.health == 200);
  CHECK(tower.mood == Mood::Angry);
  CHECK(tower.muzzle == Vec3(0, 1.5f, 0.25f));
  // A single number for a rotation turns forward toward right, by 90 degrees here. Rounding in the
  // quaternion calls for a tolerance.
  CHECK(glm::distance(tower.aim * forward, right) < 1e-5f);
  CHECK(tower.top.Get() == node.FindChild("Roof"));
  CHECK(tower.bar.Get() == node.FindChild("Bar")->Get<Gauge>());
  CHECK(tower.bar->color == Color{0, 0, 1, 1});
  CHECK(tower.bullet.Get() == GetAsset<Node>("buildings/tower").Get<Tower>());
  CHECK(tower.bow->title == "Longer");
  CHECK(tower.bow->range == 7);
  CHECK(tower.bow->better.Get() == &GetAsset<Bow>("long"));
  CHECK(tower.bow->arrows.Size() == 1);
  CHECK(tower.bow->arrows.Find("ice")->min == 3);
  CHECK(tower.bow->arrows.Find("ice")->max == 9);
  CHECK(tower.bow->loads == 1);
  CHECK(tower.rules->most == 4);
  CHECK(tower.spare.Key() == "long");
  CHECK(tower.anything.Get() == &GetAsset<Bow>("long"));
  CHECK(tower.reach.min == 1);
  CHECK(tower.reach.max == 8);
  REQUIRE(tower.effects.size() == 2);
  CHECK(dynamic_cast<Burn&>(*tower.effects[0]).damage == 4);
  CHECK(tower.effects[0]->chance == 0.5f);
  // The map keeps the order of the YAML, although Calm has the smaller number.
  CHECK(tower.weights.At(0).first == Mood::Angry);
  // Halfway between the keys (0, 1) and (2, 3) the curve gives 2.
  CHECK(tower.growth.At(1) == 2);
  CHECK(tower.targets == LayerMask{"Player", "Building"});
  REQUIRE(tower.all.size() == 3);
  CHECK(tower.all[2].Get() == &node);
  CHECK(tower.ranks.Get(node.FindChild("Roof")) == 1);
  CHECK(tower.extra["any"][1].Text() == "two");
  Node* flag = tower.all[1].Get();
  REQUIRE(flag == node.FindChild("Roof/Flag"));
  CHECK(!flag->ActiveSelf());
  CHECK(flag->Position() == Vec3(0, 2, 0));
  CHECK(flag->Scale() == Vec3(2));

  // In a copy, references to inner objects turn to the copy's own children, while references to
  // assets still lead to the shared asset.
  Node* copy = Copy(node);
  CHECK(copy->Get<Tower>()->top.Get() == copy->FindChild("Roof"));
  CHECK(copy->Get<Tower>()->bow.Get() == tower.bow.Get());
}

TEST_CASE("a component takes over the inherited one of its base class") {
  TestContent content;
  content.Write("buildings/tower.yaml", towerYaml);
  content.Write("buildings/mortar.yaml",
                "{ extends: buildings/tower, components: [Mortar: { arc: 3, reach: [2, 9] }] }");
  // wall binds a parameter to Tower.health, gun then swaps the Tower for a Mortar, and big_gun
  // sets the parameter. The path must still find the Mortar by the name of its base class.
  content.Write("buildings/wall.yaml", "{ extends: buildings/tower, parameters: { health: Tower.health } }");
  content.Write("buildings/gun.yaml", "{ extends: buildings/wall, components: [Mortar] }");
  content.Write("buildings/big_gun.yaml", "{ extends: buildings/gun, health: 900 }");
  content.Open();
  CHECK(GetAsset<Node>("buildings/big_gun").Get<Mortar>()->health == 900);  // with the parameters that led there

  Node& node = GetAsset<Node>("buildings/mortar");
  REQUIRE(node.Components().size() == 1);
  Mortar& mortar = *node.Get<Mortar>();
  CHECK(mortar.arc == 3);
  CHECK(mortar.reach.max == 9);
  // Not set in mortar.yaml, so it comes from the Tower whose place the Mortar took, as does top
  // below.
  CHECK(mortar.health == 200);
  CHECK(mortar.top.Get() == node.FindChild("Roof"));
}

TEST_CASE("screens are assembled from a kit") {
  TestContent content;
  content.Write("ui/label.yaml", "{ components: [Gauge], parameters: { text: Gauge.text } }");
  // Label: OK is a short form that hands the child template a single value, here its text. A
  // parameter can also take a list of paths, as color does.
  content.Write("ui/button.yaml", R"(
components: [Knob]
children:
  - Label: OK
parameters:
  text: Label.text
  click: Knob.click
  color: [Label.Gauge.color]
  look: { red: { color: red } }
)");
  // Leads to the children themselves, so a list under Row: becomes the row's child objects.
  content.Write("ui/row.yaml", "parameters: { content: children }");
  content.Write("ui/window.yaml", R"(
children:
  - Label: { name: Title, text: TITLE }
  - name: Body
parameters: { title: Title.text, content: Body }
)");
  // The list under content goes through the window's parameter to Body, which receives a Row and a
  // Button. In the row, the first button keeps the text OK and turns red; the second gets its own
  // text and a click of three calls.
  content.Write("battle/pause.yaml", R"(
extends: ui/window
components: [Tower]
title: PAUSE
content:
  - Row:
      - Button: { name: Ok, look: red, click: Shoot(2) }
      - Button: { text: Resume, click: [Title.SetActive(false), Shoot(1), Leave] }
  - Button
)");
  content.Write("scenes/menu.yaml", "objects: [Pause, { name: Other, active: false }]");
  content.Write("scenes/pause.yaml", "objects: []");  // no template, though its name is one
  TestLoop loop;
  content.Open();
  Node& pause = GetAsset<Node>("battle/pause");
  CHECK(pause.FindChild("Title")->Get<Gauge>()->text == "PAUSE");
  Node* row = pause.FindChild("Body")->Child(0);
  REQUIRE(row->ChildCount() == 2);
  CHECK(row->Child(0)->name == "Ok");
  CHECK(row->Child(0)->GetInChildren<Gauge>(true)->text == "OK");
  CHECK(row->Child(0)->GetInChildren<Gauge>(true)->color == Color{1, 0, 0, 1});
  CHECK(row->Child(1)->GetInChildren<Gauge>(true)->text == "Resume");
  CHECK(pause.FindChild("Body")->Child(1)->name == "Button");

  SceneLoad load = LoadScene("menu");
  loop.Frame(2);
  REQUIRE(load.IsDone());
  REQUIRE(load.Result()->Roots().size() == 2);
  Node* shown = load.Result()->Roots()[0];
  CHECK(shown->name == "Pause");
  // No component of the pause screen has Leave, so the screen is hung below a Menu before the
  // click runs.
  auto* menu = NewNode("Menu")->Add<Menu>();
  shown->SetParent(menu->node);
  Node* resume = shown->FindChild("Body/Row")->Child(1);
  // The calls start from the button: Title is found within the screen, Shoot on the screen's Tower
  // and Leave on the Menu above it.
  resume->Get<Knob>()->click.Run(*resume);
  CHECK(!shown->FindChild("Title")->IsActive());
  CHECK(shown->Get<Tower>()->shot == 1);
  CHECK(menu->left == 1);
}

TEST_CASE("labels name their texts by key") {
  TestContent content;
  content.Write("texts/localization.csv", "KEY,EN,French\nPAUSE,Pause,Pause\nRESUME,\"Go on\",Reprendre\n");
  content.Write("ui/button.yaml", "{ components: [Label: { text: $PAUSE }], parameters: { text: Label.text } }");
  content.Write("ui/menu.yaml", "children: [Button, Button: $RESUME, Button: $4.99]");
  TestLoop loop;
  content.Open();
  Node& menu = GetAsset<Node>("ui/menu");
  // Joins the shown text and its key. A label without LocalizedText gives nothing after the slash,
  // which is how $4.99 proves to be plain text and no key.
  auto read = [&](int child) {
    auto* key = menu.Child(child)->Get<LocalizedText>();
    return menu.Child(child)->Get<Label>()->Text() + "/" + (key ? key->key : "");
  };
  CHECK(read(0) == "Pause/PAUSE");
  CHECK(read(1) == "Go on/RESUME");
  CHECK(read(2) == "$4.99/");

  content.Write("ui/menu.yaml", "children:\n  - Button: $RESUM");
  CHECK(content.Bake() == std::vector<std::string>{"content/ui/menu.yaml:2: content/texts/localization.csv has no text "
                                                   "RESUM; did you mean \"RESUME\"?"});

  // Only the second button is reported: a sprite tag with a count passes, but words need a key.
  content.Write("ui/menu.yaml", "children:\n  - Button: <sprite=gem> x3\n  - Button: Go on");
  CHECK(content.Bake() == std::vector<std::string>{"content/ui/menu.yaml:3: players read \"Go on\" in their language: "
                                                   "put it into content/texts/localization.csv and write its $KEY"});
}

TEST_CASE("mistakes are told with their place and a cure") {
  TestContent content;
  content.Write("buildings/tower.yaml", towerYaml);
  content.Write("bows/long.yaml", "range: 7");
  content.Write("settings/rules.yaml", "TowerRules: { most: 4 }");
  content.Write("settings/layers.yaml", "LayerTable: { tags: [Player, Enemy], layers: [Player, Building] }");
  struct {
    const char* yaml;
    const char* problem;
  } cases[] = {
      {"components:\n  - Tower: { helth: 3 }", "2: Tower has no field \"helth\"; did you mean \"health\"?"},
      {"components:\n  - Towr", "2: there is no component Towr; did you mean \"Tower\"?"},
      {"components:\n  - Tower:\n      health: many", "3: \"health\" should be a number, not \"many\""},
      {"components:\n  - Tower:\n      mood: angri",
       "3: \"mood\" should be a Mood, not \"angri\"; did you mean \"Angry\"?"},
      {"components:\n  - Tower: { top: Rof }\nchildren: [{ name: Roof }]",
       "2: there is no object or template \"Rof\"; did you mean \"Roof\"?"},
      {"components:\n  - Tower: { bar: Roof }\nchildren: [{ name: Roof }]",
       "2: \"Roof\" has no Gauge, which \"bar\" refers to"},
      {"components:\n  - Tower: { bow: lang }", "2: there is no Bow \"lang\"; did you mean \"long\"?"},
      {"components:\n  - Tower: { spare: short }", "2: there is no Bow \"short\"; there is long"},
      {"components:\n  - Tower: { rules: rule }", "2: there is no TowerRules \"rule\"; did you mean \"rules\"?"},
      {"components:\n  - Tower: { bullet: buildings/towr }",
       "2: there is no object or template \"buildings/towr\"; did you mean \"buildings/tower\"?"},
      {"components:\n  - Gauge: { color: #ff0000 }\n    }",
       "2: nothing stands after \"color\"; a colour needs quotes: \"#ff8800\""},
      {"components:\n  - Knob: { click: Shot }", "2: no component has the operation Shot; did you mean \"Shoot\"?"},
      {"layer: Bilding", "1: there is no layer \"Bilding\" in"},
      {"components:\n  - Tower: { targets: [Building, Plyer] }", "2: there is no layer \"Plyer\" in"},
      {"plce: [1, 2, 3]", "1: an object has no \"plce\"; did you mean \"place\"?"},
      {"place: [1, 2]", "1: \"place\" should be 3 numbers"},
      {"extends: buildings/tower\n\nlook: gren", "3: there is no look \"gren\"; there is red, blue"},
      {"extends: buildings/test", "1: \"buildings/test\" contains itself"},
      {"remove: [Tower]", "1: nothing inherited is called \"Tower\""},
      {"name: a\nname: b", "2: \"name\" stands here twice"},
      {"parameters:\n  size: Body.scale", "2: nothing here is called \"Body.scale\""},
      {"children:\n  - name: A\n  - Sun", "3: no template is called sun.yaml"},
      {"children: [a", "1: end of sequence flow not found"},
  };
  for (auto& one : cases) {
    content.Write("buildings/test.yaml", one.yaml);
    std::vector<std::string> problems = content.Bake();
    // One mistake must not bring others after it, and an empty list has to stop the test before
    // its first entry is read.
    REQUIRE(problems.size() == 1);
    // Only the beginning is compared, since some expected texts end before the message does. A
    // failure prints the real message.
    CHECK_MESSAGE(problems[0].starts_with("content/buildings/test.yaml:" + std::string(one.problem)), problems[0]);
  }
}

TEST_CASE("files that did not change still know their lines") {
  TestContent content;
  content.Write("bows/long.yaml", "range: 7");
  content.Write("buildings/test.yaml", "components:\n  - Tower:\n      health: 5\n      bow: long");
  CHECK(content.Bake().empty());
  content.Write("bows/long.yaml", "range: 8");
  content.Open();
  CHECK(GetAsset<Bow>("long").range == 8);
  std::filesystem::rename(content.folder + "/content/bows/long.yaml", content.folder + "/content/bows/lang.yaml");
  std::vector<std::string> expected{"content/buildings/test.yaml:4: there is no Bow \"long\"; did you mean \"lang\"?"};
  CHECK(content.Bake() == expected);
  // The temporary stream closes at the end of the statement, so the damaged text is on disk before
  // the next bake, which must report the same problem all the same.
  std::ofstream(content.Pack() + ".yaml") << "damaged";
  CHECK(content.Bake() == expected);
}
