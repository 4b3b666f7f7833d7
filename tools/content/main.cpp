#include <cstdio>

#include "engine/assets/files.h"
#include "tools/balance/table_check.h"
#include "tools/content/baker.h"

/// The configuration tables that tools/tables.py made.
static std::vector<std::string> CheckTables(const char* media) {
  Engine::UseLooseFiles(media);
  return Varnholt::CheckTables([](std::string_view name) {
    Engine::Bytes text = Engine::PackedFile("tables/" + std::string(name)).value_or(Engine::Bytes());
    return std::string_view(reinterpret_cast<const char*>(text.data()), text.size());
  });
}

int main(int count, char** arguments) {
  if (count < 4) {
    std::fprintf(stderr, "content_tool PACK MEDIA CONTENT...: turns the folders CONTENT into the file PACK\n");
    return 2;
  }
  try {
    std::vector<std::string> problems = CheckTables(arguments[2]);
    if (problems.empty()) problems = Content::Bake({{arguments + 3, arguments + count}, arguments[2], arguments[1]});
    for (const std::string& problem : problems) std::fprintf(stderr, "%s\n", problem.c_str());
    return problems.empty() ? 0 : 1;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
