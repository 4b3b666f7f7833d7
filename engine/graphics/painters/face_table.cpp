/*
 * Keeps one list of face rows for the whole program and copies it to a uniform buffer when it has
 * grown. Rows are only appended, so a number, which is the place plus `first`, stays valid.
 */
#include "engine/graphics/painters/face_table.h"

#include "engine/graphics/gl.h"

namespace Engine::FaceTable {

static std::vector<FaceRow>& Rows() {
  static auto* rows = new std::vector<FaceRow>;
  return *rows;
}

std::optional<uint8_t> Add(const FaceRow& row) {
  std::vector<FaceRow>& rows = Rows();
  size_t place = size_t(std::find(rows.begin(), rows.end(), row) - rows.begin());
  // An equal row is found below `most`, so a full table still answers for rows it has.
  if (place == size_t(most)) return std::nullopt;
  if (place == rows.size()) rows.push_back(row);
  return uint8_t(size_t(first) + place);
}

const FaceRow& Row(int number) { return Rows()[size_t(number - first)]; }

void Use() {
  static GLuint buffer;
  static int context = 0;
  static size_t uploaded = 0;
  const std::vector<FaceRow>& rows = Rows();
  // A buffer belongs to its context: a new one needs its own, with all rows uploaded again.
  if (context != Gpu::Context()) {
    glGenBuffers(1, &buffer);
    glBindBuffer(GL_UNIFORM_BUFFER, buffer);
    glBufferData(GL_UNIFORM_BUFFER, most * sizeof(FaceRow), nullptr, GL_STATIC_DRAW);
    context = Gpu::Context(), uploaded = 0;
  }
  if (uploaded != rows.size()) {
    glBindBuffer(GL_UNIFORM_BUFFER, buffer);
    glBufferSubData(GL_UNIFORM_BUFFER, 0, GLsizeiptr(rows.size() * sizeof(FaceRow)), rows.data());
    uploaded = rows.size();
  }
  glBindBufferBase(GL_UNIFORM_BUFFER, Gpu::faceTableSlot, buffer);
}

}  // namespace Engine::FaceTable
