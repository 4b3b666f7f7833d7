#include <cstdio>

#include "tools/content/baker.h"

/// content_tool CONTENT MEDIA PACK
int main(int count, char** arguments) {
  if (count != 4) {
    std::fprintf(stderr, "content_tool CONTENT MEDIA PACK: turns the folder CONTENT into the file PACK\n");
    return 2;
  }
  try {
    std::vector<std::string> problems = Content::Bake({arguments[1], arguments[2], arguments[3]});
    for (const std::string& problem : problems) std::fprintf(stderr, "%s\n", problem.c_str());
    return problems.empty() ? 0 : 1;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
