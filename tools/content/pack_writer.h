/// Writes the one file that the game maps; see engine/assets/pack.h.
#pragma once
#include "engine/assets/pack.h"

namespace Content {

class PackWriter {
public:
  void Add(std::string path, Engine::PackFormat::EntryKind kind, std::string data);
  /// A file of its own, copied when the pack is written.
  void AddFile(std::string path, const std::string& file);
  /// Beside the old one, which it then replaces. Throws when the disk refuses.
  void Write(const std::string& file, const std::vector<const Engine::Type*>& classes);

private:
  struct Part {
    std::string path;
    Engine::PackFormat::EntryKind kind;
    std::string data;
    Engine::Bytes mapped;
    Engine::Bytes Bytes() const { return mapped.empty() ? std::as_bytes(std::span(data)) : mapped; }
  };
  std::vector<Part> parts;
};

}  // namespace Content
