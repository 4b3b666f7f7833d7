/*
 * Checks where a text comes from: the built-in table, a table fetched from a server, or a newer
 * file in the data folder. A local test server counts its requests, which shows when a kept
 * download is used instead of a new fetch. Opening a second manager on the same data folder stands
 * for a restart, so the chosen language and the kept files must survive it. Later tests cover the
 * names under which downloads are kept and the language in the settings file.
 */
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/ui/label.h"
#include "game/core/files/kept_downloads.h"
#include "game/core/texts/localization_manager.h"
#include "game/core/texts/localization_utils.h"
#include "game/core/texts/localized_text.h"
#include "game/data/saves/core_data.h"
#include "game/startup/cloud_manager.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_server.h"

using namespace Varnholt;

namespace {

// The data folder belongs to the fixture and not to the manager, so what one manager stores is
// there for the next one opened in the same test.
struct TextTest : TestServer {
  DataFolder folder;
  LocalizationManager* texts = nullptr;
  int fetches = 0;
  std::string answer = R"({"Version": "2", "Keys": ["HELLO", "NEW"], "Langs": {"EN": ["Good day {0}", "New"]}})";

  TextTest() {
    NewNode("cloud")->Add<CloudManager>();
    // Answers every path: "/missing" with 404, "/page" with HTML under status 200, anything else
    // with the table in "answer". Failed requests are counted too.
    server.Get(".*", [this](const httplib::Request& request, httplib::Response& response) {
      ++fetches;
      response.status = request.path == "/missing" ? 404 : 200;
      response.set_content(request.path == "/page" ? "<html>Sorry!</html>" : answer, "text/plain");
    });
  }
  // The node is inactive while the fields are set, so the manager wakes with its table and its
  // unused languages in place. An earlier manager is destroyed at once, before the new one exists.
  void Open(const std::string& table, std::vector<std::string> unused = {}) {
    if (texts) DestroyNow(texts->node);
    Node* node = NewNode("texts");
    node->SetActive(false);
    texts = node->Add<LocalizationManager>();
    texts->localizedTextData = TextAsset::From(table);
    texts->unusedLanguages = std::move(unused);
    node->SetActive(true);
  }
  std::string Load(const std::string& path) {
    Task<> load = texts->LoadRemoteLocalizationUrl(root + path);
    Run(load);
    // Shows both sources in one string. "NEW" is only in the remote table, so until that is loaded
    // the key itself comes back: "Hello {0}|NEW".
    return Text("HELLO") + "|" + Text("NEW");
  }
  static std::string Text(const std::string& key) { return LocalizationManager::GetLocalizedValue(key); }
};

// Holds the awkward cases: quoted cells with commas, a row that ends after its first language, and
// HELLO twice, where the first row wins.
const char* table =
    "KEY,EN,French,Klingon\n"
    "HELLO,Hello {0},Bonjour {0},nuqneH\n"
    "HINT_1,\"One, two\",\"Un, deux\",wa'\n"
    "OTHER,Other,Autre,latlh\n"
    "HELLO,Again,Encore,jatlhqa'\n"
    "HINT_2,Three\n";

}  // namespace

TEST_CASE_FIXTURE(TextTest, "texts follow the language, which stays after a restart") {
  Open(table, {"Kling"});
  // The unused entry "Kling" is only the beginning of the column's name, and still hides Klingon.
  CHECK(texts->SupportedList() == std::vector<std::string>{"EN", "French"});
  CHECK(LocalizationManager::GetLocalizedValue("HELLO", {"Ann"}) == "Hello Ann");
  CHECK(Text("NOT_THERE") == "NOT_THERE");
  CHECK(texts->GetLocalizedValuesStartWith("HINT") == std::vector<std::string>{"One, two", "Three"});
  CHECK(texts->GetLocalizedValuesStartWith("NOT").empty());

  Node* node = NewNode("label");
  Label* label = node->Add<Label>();
  node->Add<LocalizedText>()->key = "OTHER";
  // The language changes while the label is inactive, so the label has to catch up when it wakes.
  // The next change reaches it while it is active.
  node->SetActive(false);
  texts->LoadDictionary("French");
  node->SetActive(true);
  CHECK(label->Text() == "Autre");
  texts->LoadDictionary("EN");
  CHECK(label->Text() == "Other");

  texts->LoadDictionary("French");
  Open(table);
  CHECK(Text("OTHER") == "Autre");
  CHECK(texts->GetLocalizedValuesStartWith("HINT") == std::vector<std::string>{"Un, deux"});  // the other has no text

  // New table text takes effect only through CheckVersions, which keeps French as the current
  // language.
  texts->localizedTextData->text = "KEY,EN,French\nOTHER,Else,Sinon\n";
  texts->CheckVersions();
  CHECK(Text("OTHER") == "Sinon");

  // A stored language that is no longer offered falls back to EN.
  Preferences::SetText("language", "Klingon");
  Open(table, {"Kling"});
  CHECK(texts->CurLangID() == "EN");
}

TEST_CASE_FIXTURE(TextTest, "some languages have fonts of their own") {
  Open("KEY,EN,Vietnamese,Russian\n");
  // Ordered like the table's columns, with the rich fonts three places after the normal ones: for
  // Russian, i is 2 and its rich font is at 5. Each gets an asset of its own, so a mix-up shows.
  Ref<Font>* fonts[] = {&texts->normalFont,     &texts->vietnameseFont,     &texts->russianFont,
                        &texts->normalRichFont, &texts->vietnameseRichFont, &texts->russianRichFont};
  for (Ref<Font>* font : fonts) *font = NewAsset<Font>();
  for (int i = 0; i < 3; ++i) {
    texts->LoadDictionary(texts->SupportedList()[size_t(i)]);
    CHECK(texts->GetFont() == fonts[i]->Get());
    CHECK(texts->GetRichFont() == fonts[i + 3]->Get());
  }
}

TEST_CASE_FIXTURE(TextTest, "remote texts replace built-in ones, and are fetched once") {
  Open(table);
  CHECK(Load("/missing") == "Hello {0}|NEW");
  // Has to be announced before the load that reports the error.
  ExpectError("/page can't be read");
  CHECK(Load("/page") == "Hello {0}|NEW");
  CHECK(Files::List(Files::Persistent()).empty());  // neither is kept as if it were a table

  CHECK(Load("/texts.json") == "Good day {0}|New");
  CHECK(Load("/texts.json") == "Good day {0}|New");
  // One request each for "/missing" and "/page", and one for the table. The second load of the
  // table was served from the kept file.
  CHECK(fetches == 3);
  ExpectError("texts.json is damaged");
  // A kept file cut off in the middle is reported and fetched again, which makes the fourth
  // request.
  Files::Write(Files::Persistent() + "/texts.json", "{ half a fi");
  Open(table);
  CHECK(Load("/texts.json") == "Good day {0}|New");
  CHECK(fetches == 4);
  texts->LoadDictionary("French");  // has no remote texts
  CHECK(Text("HELLO") == "Bonjour {0}");
}

TEST_CASE("downloads are kept under names that are free") {
  // The name is the last part of the address together with its query, so another version gets
  // another file.
  CHECK(KeptFileOf("https://a.example/b/c.json?v=2") == Files::Persistent() + "/c.json?v=2");
  // An empty result means the download isn't kept. That holds for an empty name, for "..", for a
  // backslash or a line break, and for names that aren't free in the data folder.
  for (const char* address :
       {"https://a.example/", "/..", "/a\\b", "/a\nb", "/GlobalData.data", "/profile_7", "/device_key", "/local_id"})
    CHECK_MESSAGE(KeptFileOf(address).empty(), address);
}

TEST_CASE("the settings file names a language of its own") {
  DataFolder folder;
  TestLoop loop;
  NewNode("settings")->Add<CoreData>();
  CHECK(!LocalizationUtils::GetLanguageID().empty());  // that of the device
  LocalizationUtils::SetLanguageID("Vietnamese");
  LocalizationUtils::SetLanguageVersion("1.1");
  // Reads the settings back from storage, so the checks below fail if the setters changed only
  // memory.
  CoreData::Instance()->LoadGlobalData();
  CHECK(LocalizationUtils::GetLanguageID() == "Vietnamese");
  CHECK(LocalizationUtils::GetLanguageVersion() == "1.1");

  TextAsset& own = *TextAsset::From("built in");
  CHECK(LocalizationUtils::LocalCSVText("texts", own) == "built in");
  // An empty file doesn't replace the built-in text; only one with content does.
  Files::Write(Files::Persistent() + "/texts", "");
  CHECK(LocalizationUtils::LocalCSVText("texts", own) == "built in");
  Files::Write(Files::Persistent() + "/texts", "newer");
  CHECK(LocalizationUtils::LocalCSVText("texts", own) == "newer");
}
