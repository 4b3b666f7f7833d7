/*
 * Reads the public documents of a backend with a plain HTTP client that never signs in. The
 * metadata of the version leads to the tables: it names a path for each and also carries its
 * content, so both ways to a table can be compared.
 */
#include "game/data/tables/version_metadata.h"
#include "game/startup/compress_utility.h"
#include "game/startup/loading_config.h"
#include "tests/server/test_backend.h"

using namespace Server;

TEST_CASE("anybody reads the clock and every table, as they are: squeezing them takes longer than sending them") {
  TestBackend test;
  httplib::Client client("http://" + test.backend.Address());
  auto get = [&](const std::string& path) {
    // Offers compression on purpose; the answer must come without it all the same.
    auto answer = client.Get(path, {{"Accept-Encoding", "gzip, br"}});
    REQUIRE(answer);
    CHECK(answer->status == 200);
    CHECK(!answer->has_header("Content-Encoding"));
    const LoadingConfig& loading = GetAsset<LoadingConfig>("loading");
    // What lies below /data/game/ comes encrypted and is decrypted with the key of the loading
    // config; other paths are plain.
    return path.starts_with("/data/game/")
               ? CompressUtility::DecryptString(answer->body, loading.AesKey(), loading.AesIV())
               : answer->body;
  };
  CHECK(client.Head("/")->has_header("Date"));
  CHECK(ParseJson(get("/getServerTime"))["unix"].Integer() > 1'700'000'000);
  CHECK(ParseJson(get("/data/remote-values.json")).IsTable());
  const auto metadata = FromJson<GameVersionMetadata>(get("/data/game/config/versions/0.0.1.json"));
  CHECK(metadata.configs.size() == 24);
  CHECK(metadata.dataVersion == 2);
  for (const GameVersionConfig& table : metadata.configs) {
    const std::string text = get(table.path);
    CHECK(!ParseJson(text).IsNull());
    // The value is the same table, zipped and written as Base64, and must match what its path
    // delivers.
    CHECK(text == CompressUtility::UnzipText(CompressUtility::DecodeFromBase64(table.value)));
  }
}
