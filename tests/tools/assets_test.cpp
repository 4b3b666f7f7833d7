/*
 * Tests how assets are found by key, loaded over frames, shared, released, cloned and read from a
 * damaged pack. Each test writes small content files, creates the loop and then opens the pack
 * made from them. Spell counts its living objects, so the tests see when an asset is really gone
 * by comparing with a count taken earlier. References between assets keep them alive, and circles
 * of them go only with an unloading pass, such as UnloadUnusedAssets.
 */
#include "engine/assets/text_asset.h"
#include "tests/engine/test_loop.h"
#include "tests/tools/test_content.h"

using namespace Engine;

namespace {

class Spell : public Asset {
public:
  float power = 1;
  std::string word;
  Ref<Spell> next;
  // Lets a content file make its own loading fail, through the exception in OnLoaded.
  bool breaks = false;
  FIELDS(Spell, power, word, next, breaks)

  Spell() { ++count; }
  ~Spell() override { --count; }
  void OnLoaded() override {
    if (breaks) throw std::runtime_error("on purpose");
  }
  // Objects that the engine makes for itself are counted too, so tests compare with an earlier
  // count and never with zero.
  static inline int count = 0;
};
// Ties the folder to the class, so that the bare key "fire" finds spells/fire.
ASSET_FOLDER(spells, Spell)

class SpellRules : public Asset {
public:
  int most = 1;
  FIELDS(SpellRules, most)
};

class OtherRules : public Asset {
public:
  FIELDS(OtherRules)
};

class Wizard : public Component {
public:
  Ref<Spell> spell;
  Ref<Wizard> teacher;
  FIELDS(Wizard, spell, teacher)
};

struct Tip {
  int id = 0;
  std::string text;
  FIELDS(Tip, id, text)
};

// Takes the load by value, so the coroutine keeps a handle of its own while it waits. `doneIn` is
// a reference and must outlive it.
Task<> Await(Load<Spell> load, int& doneIn) {
  co_await load;
  doneIn = Time::FrameCount();
}

}  // namespace

TEST_CASE("loads by key") {
  TestContent content;
  // Fire and ice refer to each other, as the two wizards do below, so that counting references
  // alone would never free them. The lone spell has no such circle.
  content.Write("spells/fire.yaml", "{ power: 7, next: ice }");
  content.Write("spells/ice.yaml", "{ power: 3, next: fire }");
  content.Write("spells/broken.yaml", "breaks: true");
  content.Write("wizards/gray.yaml", "components: [Wizard: { spell: fire, teacher: wizards/white }]");
  content.Write("wizards/white.yaml", "components: [Wizard: { spell: ice, teacher: wizards/gray }]");
  content.Write("spells/lone.yaml", "power: 5");
  TestLoop loop;
  content.Open();
  int before = Spell::count;  // defaults of the class
  CHECK(AssetExists<Spell>("fire"));
  CHECK(!AssetExists<Spell>("water"));
  CHECK_THROWS_WITH(LoadAsset<Spell>("water"), "there is no Spell \"water\"");
  CHECK_THROWS_WITH(GetAsset<Spell>("water"), "there is no Spell \"water\"");

  SUBCASE("never end inside the call, and share one asset") {
    int frame = Time::FrameCount(), doneIn = 0;
    Load<Spell> first = LoadAsset<Spell>("fire");
    Await(first, doneIn).Forget();
    CHECK(first.State() == LoadState::Pending);
    CHECK(!first.Result());
    loop.Frame();
    CHECK(first.IsDone());
    // The waiting coroutine goes on in the very frame in which the load is done, one after the
    // call.
    CHECK(doneIn == frame + 1);
    Load<Spell> second = LoadAsset<Spell>("fire");
    CHECK(!second.IsDone());  // although it is in memory
    loop.Frame();
    CHECK(second.Result() == first.Result());

    first.Release();
    CHECK(first.State() == LoadState::Released);
    CHECK(!first.Result());
    // Releasing one handle leaves the other one usable, although both share the asset.
    CHECK(second.Result()->power == 7);
    second.Release();
    // Two spells are left without any handle, fire and ice, since each still holds the other. The
    // unloading pass below finds that nobody outside refers to them.
    CHECK(Spell::count == before + 2);  // the other one refers to it
    UnloadUnusedAssets();
    CHECK(Spell::count == before);
  }
  SUBCASE("last as long as somebody refers to them") {
    Ref<Spell> kept = &GetAsset<Spell>("ice");
    CHECK(&GetAsset<Asset>("spells/ice") == kept.Get());  // any kind of asset, by its folder too
    UnloadUnusedAssets();
    CHECK(kept->next->power == 7);
    kept = nullptr;
    // Nothing is unloaded by hand here: the change of scene has to do it.
    loop.Open("next", [](Node&) {});
    loop.Frame();
    CHECK(Spell::count == before);

    Node* wizard = Copy(GetAsset<Node>("wizards/gray"));
    UnloadUnusedAssets();
    // Only the copy of the gray wizard is held, and the path over its teacher to the ice spell
    // keeps all of this alive.
    CHECK(wizard->Get<Wizard>()->teacher->spell->power == 3);
    DestroyNow(wizard);
    loop.Frame();
    UnloadUnusedAssets();
    CHECK(Spell::count == before);
  }
  SUBCASE("go with the last release") {
    Load<Spell> first = LoadAsset<Spell>("lone"), second = LoadAsset<Spell>("lone");
    loop.Frame();
    Ref<Spell> kept = first.Result();
    Spell* spell = first.Result();
    first.Release();
    second.Release();
    CHECK(spell->power == 5);  // readable for the rest of the frame
    loop.Frame();
    CHECK(kept->power == 5);  // and as long as somebody refers to it
    // Loads the asset again while only the reference holds it. Afterwards both are given up, and
    // it goes at the end of the frame without an unloading pass, since no circle holds it.
    first = LoadAsset<Spell>("lone");
    loop.Frame();
    kept = nullptr;
    first.Release();
    loop.Frame();
    CHECK(Spell::count == before);
  }
  SUBCASE("fail without harm") {
    ExpectError("loading: spells/broken: on purpose");
    Load<Spell> load = LoadAsset<Spell>("broken");
    loop.Frame();
    CHECK(load.HasFailed());
    // The object whose loading threw is destroyed again and leaves nothing behind.
    CHECK(Spell::count == before);
  }
  SUBCASE("an id remembers its own load") {
    AssetId<Spell> id("ice");
    Load<Spell> load = id.Begin();
    loop.Frame();
    // A second Begin gives back the same load. Release ends it for copies of the handle too, and
    // the next Begin starts from pending.
    CHECK(id.Begin().Result() == load.Result());
    id.Release();
    CHECK(!load.IsValid());
    CHECK(id.Begin().State() == LoadState::Pending);
  }
}

TEST_CASE("a bare key means the only template of that name") {
  TestContent content;
  for (const char* path : {"maps/cave_level_1", "maps/twin", "props/twin", "props/meadow"})
    content.Write(std::string(path) + ".yaml", "static: yes");
  // A scene isn't a template, so "meadow" still means only the one in props, whereas "twin" exists
  // twice and a bare key finds neither.
  content.Write("scenes/meadow.yaml", "objects: []");
  TestLoop loop;
  content.Open();
  CHECK(&GetAsset<Node>("Cave_Level_1") == &GetAsset<Node>("maps/cave_level_1"));
  CHECK(&GetAsset<Node>("meadow") == &GetAsset<Node>("props/meadow"));
  // Capitals and underscores don't matter. The rest must match in full: "Cave_Level_11" doesn't
  // find level 1, nor does the right name in the wrong folder.
  CHECK(AssetExists<Node>("CaveLevel1"));
  for (const char* key : {"Cave_Level_11", "twin", "props/cave_level_1", ""}) CHECK(!AssetExists<Node>(key));
}

TEST_CASE("settings are one object each for the whole run") {
  TestContent content;
  content.Write("settings/rules.yaml", "SpellRules: { most: 4 }");
  TestLoop loop;
  content.Open();
  GetAsset<SpellRules>("rules").most = 9;
  loop.Open("next", [](Node&) {});
  loop.Frame(2);
  UnloadUnusedAssets();
  // The changed value survives the change of scene and the unloading, though nothing refers to the
  // object. Only the reset below brings back the 4 from the file.
  CHECK(GetAsset<SpellRules>("rules").most == 9);
  CHECK_THROWS_WITH(GetAsset<OtherRules>("rules"), "settings/rules is a SpellRules, not a OtherRules");
  AnyStatic::ResetAll();
  CHECK(GetAsset<SpellRules>("rules").most == 4);
}

TEST_CASE("assets are made while the game runs") {
  TestContent content;
  content.Write("spells/fire.yaml", "{ power: 7, word: puff }");
  content.Write("tables/tips.json", R"([{"id": 1, "text": "Run!"}, {"ID": 2}])");
  content.Write("texts/credits.txt", "Thanks");
  TestLoop loop;
  content.Open();
  Spell& fire = GetAsset<Spell>("fire");
  // With a list of names only those fields are copied, so `partly` has the word but the default
  // power of 1 instead of 7.
  Ref<Spell> whole = Clone(fire), partly = Clone(fire, {"word"});
  CHECK(whole->power == 7);
  CHECK(partly->power == 1);
  CHECK(partly->word == "puff");
  CHECK(whole.Get() != &fire);
  CHECK_THROWS_WITH(Clone(fire, {"wrd"}), "Spell has no field \"wrd\"");
  Destroy(whole.Get());
  // The reference counts as empty at once, while using it after the frame throws instead of
  // touching freed memory.
  CHECK(!whole);
  loop.Frame();
  CHECK_THROWS_AS(whole->power = 1, MissingObject);
  UnloadUnusedAssets();
  const int before = Spell::count;
  // The spell is already due to be destroyed when the unloading pass comes by. It must go exactly
  // once, or the count would end below `before`.
  Destroy(NewAsset<Spell>());
  UnloadUnusedAssets();  // as after a scene switch, before the frame has ended
  loop.Frame();
  CHECK(Spell::count == before);

  std::vector<Tip> tips = ReadTable<std::vector<Tip>>("tips");
  REQUIRE(tips.size() == 2);
  CHECK(tips[0].text == "Run!");
  CHECK(GetAsset<TextAsset>("credits").text == "Thanks");
  CHECK(TextAsset::From("made")->text == "made");
}

TEST_CASE("a damaged pack is an error, whichever byte it is") {
  ExpectError("damaged.pack is damaged");
  TestContent content;
  content.Write("spells/fire.yaml", "{ power: 7, word: puff }");
  content.Write("wizards/gray.yaml",
                "{ tag: Player, components: [Wizard: { spell: fire }], children: [{ name: Hat }] }");
  content.Write("texts/credits.txt", "Thanks");
  TestLoop loop;
  content.Open();
  std::ifstream stream(content.Pack(), std::ios::binary);
  std::string whole(std::istreambuf_iterator<char>(stream), {});

  // Opens the bytes as a pack and reads something from each kind of entry. The result is either
  // the joined contents or the words of the error, so one comparison tells whether the damage had
  // an effect.
  auto read = [&](const std::string& bytes) -> std::string {
    std::string file = content.folder + "/damaged.pack";
    std::ofstream(file, std::ios::binary) << bytes;
    // Forgets the assets of the previous pack, which would otherwise answer in place of the
    // damaged one.
    AnyStatic::ResetAll();
    try {
      Pack::OpenGame(file);
      Node& gray = GetAsset<Node>("wizards/gray");
      return gray.Child(0)->name + gray.Get<Wizard>()->spell->word + GetAsset<TextAsset>("credits").text;
    } catch (const DataError& error) {
      return error.what();
    } catch (const MissingObject&) {
      return "damaged";  // logged; the game goes on without the spell
    }
  };
  REQUIRE(read(whole) == "HatpuffThanks");
  int harmless = 0;
  for (size_t i = 0; i < whole.size(); ++i) {
    std::string damaged = whole;
    // Flips one bit in each byte in turn, and a different one from byte to byte: byte 10 gets bit
    // 2, as 10 % 8 is 2.
    damaged[i] ^= char(1 << i % 8);
    std::string result = read(damaged);
    harmless += result == "HatpuffThanks";
    if (result != "HatpuffThanks") CHECK_MESSAGE(result.find("damaged") != result.npos, i << ": " << result);
  }
  CHECK(harmless < 24);  // what lies between the parts
  // Packs that were cut off: empty, ten bytes, half, and one byte short. Each has to end with the
  // advice on how to make a new one.
  for (size_t size : {size_t(0), size_t(10), whole.size() / 2, whole.size() - 1}) {
    std::string result = read(whole.substr(0, size));
    CHECK_MESSAGE(result.ends_with("./play makes it anew"), result);
  }
}
