/*
 * Sends texts through Base64, gzip and encryption and back, compares some results with known
 * values, and checks that damaged input throws CodecError.
 */
#include "engine/codecs/codecs.h"

#include <doctest/doctest.h>

using namespace Engine;

TEST_CASE("codecs give back what they were given") {
  std::string key(32, 'k'), vector(16, 'v');
  // The length is given with the third text, or it would end at its zero byte.
  for (std::string text :
       {std::string(), std::string("a"), std::string("Đảo Mây \0 x", 14), std::string(100'000, 'z')}) {
    CHECK(FromBase64(ToBase64(text)) == text);
    CHECK(Gunzip(Gzip(text)) == text);
    CHECK(Decrypt(Encrypt(text, key, vector), key, vector) == text);
    // Padding is added even to whole blocks: an empty text takes 16 bytes, and 100,000 take
    // 100,016.
    CHECK(Encrypt(text, key, vector).size() == 16 * (text.size() / 16 + 1));
  }
  CHECK(ToBase64("light w") == "bGlnaHQgdw==");
  CHECK(ToHex(Md5("")) == "d41d8cd98f00b204e9800998ecf8427e");
  CHECK(ToHex(Sha256("abc")).starts_with("ba7816bf"));
}

TEST_CASE("damaged input is refused") {
  std::string packed = Gzip("hello, island");
  // No beginning of the packed bytes may pass for the whole, not even one that lacks just the last
  // byte.
  for (size_t cut = 0; cut < packed.size(); ++cut) CHECK_THROWS_AS(Gunzip(packed.substr(0, cut)), CodecError);
  // The second argument limits the unpacked size, and 5000 bytes exceed it.
  CHECK_THROWS_AS(Gunzip(Gzip(std::string(5000, 'z')), 1000), CodecError);
  for (const char* text : {"abc", "ab=c", "a\n==", "===="}) CHECK_THROWS_AS(FromBase64(text), CodecError);
  std::string key(16, 'k'), vector(16, 'v');
  CHECK_THROWS_AS(Decrypt("short", key, vector), CodecError);
  CHECK_THROWS_AS(Encrypt("text", "short", vector), CodecError);
}
