#define DOCTEST_CONFIG_IMPLEMENT
#include <doctest/doctest.h>

#include "engine/reflection/static.h"
#include "tests/engine/data_folder.h"
#include "tests/engine/expected_errors.h"

void ExpectError(std::string) {}

int main(int count, char** arguments) {
  Engine::DataFolder nobodysOwn;  // whoever plays on this machine keeps what they have
  int result = doctest::Context(count, arguments).run();
  Engine::AnyStatic::ResetAll();  // what still wants to be saved goes there too
  return result;
}
