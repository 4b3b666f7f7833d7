/// A backend that says what a test tells it to, and a player who is signed in there.
#pragma once
#include <mutex>

#include "engine/net/web_request.h"
#include "game/backend/backend_settings.h"
#include "game/backend/qov_app.h"
#include "game/core/popups/loading_fx.h"
#include "game/data/saves/core_data.h"
#include "tests/backend/network_frame.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/test_server.h"

namespace Qov {

// One request as the server got it: `path` has lost its leading slash, and `token` and `id` are
// the Authorization and RequestId headers.
struct Sent {
  std::string method, path, body, token, id;
};
struct Reply {
  std::string body = R"({"Data": {}, "Error": null})";
  int status = 200;
  bool breaksOff = false;  // the connection, in the middle of the answer
};

constexpr int framesToSend = 3;  // an upload waits for the profile file first

class TestBackend : public DataFolder, public TestServer {
public:
  TestBackend() {
    Time::SetFixedFrame(Time::step);
    auto take = [this](const httplib::Request& request, httplib::Response& response) { Take(request, response); };
    server.Get(".*", take);
    server.Post(".*", take);
    BackendSettings& settings = BackendSettings::Get();
    settings.scheme = "http";
    // What follows the last slash of `root` is kept, since the scheme is set on its own just
    // above.
    settings.rootUrl = root.substr(root.rfind('/') + 1);
    settings.apiKey = "key of the game";
    NewNode("core")->Add<CoreData>()->globalData.hasSetName = true;
    Copy(GetAsset<Node>("core/loading_overlay"));
    Frame();
    app.isLoggedIn = true;
    app.id = "7";
    app.httpClient.SetAuthenticationCredentials(Credentials("1"));
  }
  ~TestBackend() override {
    // The handlers use `answer`, `mutex` and `sent`, and these are destroyed before the TestServer
    // base is, so the server has to stop here, first.
    Stop();
    BackendSettings::Get().rootUrl = "";
  }

  // The number tells one pair of tokens from another: "1" gives "access1" and "refresh1". The
  // player stays 7, as in `app.id`.
  static UserLoginResponse Credentials(const std::string& number) {
    UserLoginResponse response;
    response.accessToken = "access" + number;
    response.refreshToken = "refresh" + number;
    response.id = 7;
    return response;
  }

  template <class T>
  T Await(Task<T> task) {
    while (!task.IsDone()) RunFrameWithNetwork();
    return task.await_resume();
  }
  void FinishRequests() {
    // Three frames in a row must pass without a request under way; one that shows up sets the
    // count back to zero.
    for (int quiet = 0; quiet < framesToSend; quiet = RequestsUnderWay() > 0 ? 0 : quiet + 1) RunFrameWithNetwork();
    RunFrameWithNetwork();
  }

  std::vector<Sent> TakeSent() {
    // Take adds to the list on a server thread. Emptying it here means that the next call returns
    // only later requests.
    std::scoped_lock hold(mutex);
    return std::exchange(sent, {});
  }

  QovApp& app = QovApp::Instance();
  /// Asked on another thread.
  std::function<Reply(const Sent&)> answer = [](const Sent&) { return Reply(); };

private:
  void Take(const httplib::Request& request, httplib::Response& response) {
    Sent one{request.method, request.target.substr(1), request.body, request.get_header_value("Authorization"),
             request.get_header_value("RequestId")};
    if (request.get_header_value("ApiKey") != "key of the game") one.path += " without key";
    // Called before the lock is taken, so an `answer` that itself calls TakeSent doesn't block.
    const Reply reply = answer(one);
    {
      std::scoped_lock hold(mutex);
      sent.push_back(std::move(one));
    }
    response.status = reply.status;
    if (reply.breaksOff)
      response.set_content_provider(1000, "application/json", [](size_t, size_t, httplib::DataSink&) { return false; });
    else
      response.set_content(reply.body, "application/json");
  }

  std::mutex mutex;
  std::vector<Sent> sent;
};

}  // namespace Qov
