/*
 * Runs a small web server and checks downloads against it: pictures held in memory and on disk, an
 * image view that follows its address, and routines that report success. The server draws a
 * picture as wide as the number in its address, so the width tells which picture arrived.
 * PictureServer counts these requests, which shows whether an answer came from the network or from
 * a copy.
 */
#include "game/core/files/download_helper.h"

#include "engine/files/files.h"
#include "engine/graphics/textures/image.h"
#include "game/core/files/utils_download_helper.h"
#include "game/core/widgets/remote_image.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_server.h"

using namespace Varnholt;

static std::string Png(int width) {
  // Two rows of four bytes for each pixel make 8 bytes per column, so a width of 5 needs 40.
  Image image{{width, 2}, std::vector<uint8_t>(size_t(width) * 8, 255)};
  std::vector<std::byte> png = EncodePng(image);
  return {reinterpret_cast<const char*>(png.data()), png.size()};
}

struct PictureServer : DataFolder, TestServer {
  int requests = 0;
  DownloadHelper* downloads = NewNode("downloads")->Add<DownloadHelper>();

  PictureServer() {
    server.Get("/(\\d+).png", [this](const httplib::Request& request, httplib::Response& response) {
      ++requests;
      response.set_content(Png(std::stoi(request.matches[1])), "image/png");
    });
    // The address looks like a picture but the content is none, to show that the content decides.
    server.Get("/page.png", [](const httplib::Request&, httplib::Response& response) {
      response.set_content("<html>", "text/html");
    });
    server.Get("/empty", [](const httplib::Request&, httplib::Response&) {});
    Frame();
  }
  /// How wide it is; 0 for none.
  int Width(const std::string& address) {
    Ref<Sprite> sprite;
    // The values are passed as parameters because a coroutine keeps its parameters but not the
    // captures of its lambda. The sprite is written through a pointer to a local, so Run has to
    // finish the task before Width returns.
    Run([](PictureServer* self, std::string address, Ref<Sprite>* sprite) -> Task<> {
      *sprite = co_await self->downloads->GetImage(address);
    }(this, address, &sprite));
    return sprite ? int(sprite->Pixels().x) : 0;
  }
  // Leaves the files alone, so the next request has to turn to the disk.
  void ForgetMemory() { downloads->remoteImages.Clear(); }
};

TEST_CASE_FIXTURE(PictureServer, "a picture is downloaded once, and shows without a connection") {
  ExpectError(".png is damaged and fetched again");
  CHECK(Width(root + "/5.png") == 5);
  CHECK(Width(root + "/5.png") == 5);
  ForgetMemory();
  // Nobody answers at this address. The picture comes from the file 5.png, which is found by the
  // last part of the address, whatever the server.
  CHECK(Width("http://127.0.0.1:1/5.png") == 5);
  CHECK(requests == 1);

  // A damaged file must not be shown or kept: it costs a second request and is replaced by the
  // full picture.
  Files::Write(Files::Persistent() + "/5.png", "half a pict");
  ForgetMemory();
  CHECK(Width(root + "/5.png") == 5);
  CHECK(requests == 2);
  CHECK(Files::Read(Files::Persistent() + "/5.png") == Png(5));

  CHECK(Width(root + "/page.png") == 0);
  CHECK(!Files::Exists(Files::Persistent() + "/page.png"));
  Run(downloads->PrefetchImages({root + "/3.png", root + "/nowhere.png", root + "/4.png"}));
  // Those are 5, 3 and 4. The missing picture in the middle of the list does not stop the one
  // after it, and the page was not kept either.
  CHECK(downloads->remoteImages.Size() == 3);
}

TEST_CASE_FIXTURE(PictureServer, "a remote image shows the picture that was asked for last") {
  Node* node = NewNode("avatar");
  node->Add<Rectangle>();
  auto* view = node->Add<ImageView>();
  auto* remote = node->Add<RemoteImage>();
  remote->image = view;
  // Both downloads are left to finish below, so that the picture 6, now unwanted, has its chance
  // to appear in place of 7.
  remote->SetUrl(root + "/6.png");
  remote->SetUrl(root + "/7.png");
  while (downloads->remoteImages.Size() < 2) Frame();
  Frame();
  CHECK(view->GetSprite()->Pixels().x == 7);
  // An empty address takes the picture away at once, without a frame in between.
  remote->SetUrl("");
  CHECK(!view->GetSprite());
}

TEST_CASE_FIXTURE(PictureServer, "downloads as routines tell whether they worked") {
  ExpectError("not a picture");
  using namespace Utils::DownloadHelper;
  CHECK(GetDownloadProgress() == 0);
  // Each callback adds its result here, with a dash for a failure, so one string holds all seven
  // answers in order.
  std::string said;
  auto run = [&](Routine routine) {
    RoutineHandle running = downloads->StartRoutine(std::move(routine));
    while (running.IsRunning()) Frame();
  };
  auto hearTexture = [&](bool worked, Texture* texture) { said += worked ? std::to_string(texture->Size().x) : "-"; };
  auto hearText = [&](bool worked, const std::string& text) { said += worked ? text : "-"; };
  auto hear = [&](bool worked) { said += worked ? "+" : "-"; };
  run(IEDownLoadTexture(root + "/8.png", hearTexture));
  CHECK(GetDownloadProgress() == 1);
  run(IEDownLoadTexture(root + "/page.png", hearTexture));
  run(IEDownLoadTexture(root + "/nowhere", hearTexture));
  run(IEDownLoadText(root + "/page.png", hearText));
  // The server answers, but an empty text counts as a failure.
  run(IEDownLoadText(root + "/empty", hearText));
  // The folder deep is not there beforehand; saving has to make it.
  std::string path = Files::Persistent() + "/deep/8.png";
  run(IEDownloadAndSave(root + "/nowhere", path, hear));
  run(IEDownloadAndSave(root + "/8.png", path, hear));
  // 8, then a dash each for the page and the missing address, then the text of the page, a dash
  // for the empty one, a dash for the failed save and a plus for the last.
  CHECK(said == "8--<html>--+");
  CHECK(Files::Read(path) == Png(8));
}
