/// Content that a test writes, bakes and loads.
#pragma once
#include <doctest/doctest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "tools/content/baker.h"

namespace Engine {

/// A folder of content that lasts as long as a test.
class TestContent {
public:
  TestContent() { std::filesystem::create_directories(folder + "/media"); }
  // The folder is removed last, after the calls that change what the engine reads from.
  ~TestContent() {
    Pack::OpenGame("");
    UseLooseFiles("");
    std::filesystem::remove_all(folder);
  }
  void Write(const std::string& file, std::string_view text) {
    std::filesystem::create_directories(std::filesystem::path(folder + "/content/" + file).parent_path());
    std::ofstream(folder + "/content/" + file) << text;
  }
  // Cuts the folder off each problem, so that tests can compare paths that begin with content/ and
  // do not depend on the process id.
  std::vector<std::string> Bake() {
    std::vector<std::string> problems = Content::Bake({{folder + "/content"}, folder + "/media", Pack()});
    for (std::string& problem : problems)
      if (problem.starts_with(folder)) problem.erase(0, folder.size() + 1);
    UseLooseFiles("");
    return problems;
  }
  // A problem marks the test as failed but does not stop it.
  void Open() {
    for (const std::string& problem : Bake()) FAIL_CHECK(problem);
    Engine::Pack::OpenGame(Pack());
  }
  std::string Pack() const { return folder + "/content.pack"; }

  // The process id keeps test runs side by side apart; within one process, instances share the
  // folder.
  std::string folder = "/tmp/bake_test_" + std::to_string(getpid());
};

}  // namespace Engine
