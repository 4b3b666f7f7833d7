/*
 * Sends texts through zipping and AES encryption and back, then tries wrong keys and input that
 * was never encrypted. In those cases EncryptString and DecryptString log an error and hand back
 * their input, while UnzipText and EncryptStringToBytes_Aes throw on input they cannot use.
 */
#include "game/startup/compress_utility.h"

#include "tests/engine/test_loop.h"

using namespace Varnholt;
using namespace Varnholt::CompressUtility;

TEST_CASE("texts come back from compression and encryption as they were") {
  TestLoop loop;
  ExpectError("plainText is empty");
  ExpectError("cipherText is empty");
  const std::string key = EncodeToBase64("0123456789abcdef0123456789abcdef"),
                    vector = EncodeToBase64("fedcba9876543210");
  for (const std::string text : {"", "x", "sixteen letters.", "Đảo của tôi 🏝"}) {
    CAPTURE(text);
    CHECK(UnzipText(ZipText(text)) == text);
    CHECK(DecryptString(EncryptString(text, key, vector), key, vector) == text);
    if (text.empty()) continue;
    const std::string cipher = EncryptStringToBytes_Aes(text, key, vector);
    // Padding adds 1 to 16 bytes: "x" becomes 16 bytes, and the 16 of "sixteen letters." become
    // 32.
    CHECK(cipher.size() == 16 * (text.size() / 16 + 1));
    CHECK(DecodeFromBase64(EncryptString(text, key, vector)) == cipher);
    CHECK(DecryptStringFromBytes_Aes(cipher, key, vector) == text);
  }
  // The byte order mark at the front is dropped, so this text does not come back unchanged.
  CHECK(UnzipText(ZipText("\xEF\xBB\xBF{}")) == "{}");
  CHECK_THROWS(UnzipText("not zipped"));
  CHECK_THROWS(EncryptStringToBytes_Aes("", key, vector));

  for (const char* why : {"not base64", "a key has 16, 24 or 32 bytes", "Key is empty"}) ExpectError(why);
  const int before = CountErrors("Cannot decrypt string");
  const std::string cipher = EncryptString("coins", key, vector);
  for (const std::string& wrong : {std::string("?"), EncodeToBase64("short"), std::string()}) {
    CHECK(EncryptString("coins", wrong, vector) == "coins");
    CHECK(DecryptString(cipher, wrong, vector) == cipher);
  }
  CHECK(DecryptString(R"({"plain": 1})", key, vector) == R"({"plain": 1})");
  // Three wrong keys and one plain text make four; a failed EncryptString must not log this
  // message.
  CHECK(CountErrors("Cannot decrypt string") - before == 4);
}
