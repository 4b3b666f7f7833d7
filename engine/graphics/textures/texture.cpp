/*
 * Holds a picture in one of three forms, a ready picture, a JPEG still packed or plain pixels, and
 * brings it to the graphics processor when its number is first asked for. Number compares what was
 * uploaded with the present context, contents and window width, and calls Upload when one of them
 * has changed. That is why the upload state is mutable and the drawing methods are const. Sprite
 * turns a region in pixels from the top left into parts of the texture from the bottom left.
 */
#include "engine/graphics/textures/texture.h"

#include "engine/graphics/gl.h"
#include "engine/graphics/window.h"

namespace Engine {

// A number means something only in the context that made it; in a later one it could belong to
// another texture.
Texture::~Texture() {
  if (number && context == Gpu::Context()) glDeleteTextures(1, &number), Gpu::ForgetState();
}

void Texture::OnLoaded() {
  if (file.empty()) return;
  auto data = PackedFile(file);
  if (!data) throw std::runtime_error("there is no picture " + file);
  if (ReadyPicture::Is(*data)) {
    ready = ReadyPicture(*data);
    size = ready.Size();
  } else if (IsJpeg(*data)) {
    photo = *data;
    size = SizeOfJpeg(photo);
  } else {
    Set(DecodeImage(*data));
  }
}

void Texture::Set(Image newImage) {
  size = newImage.size;
  image = std::move(newImage);
  ready = {}, photo = {};
  image.Flip();  // here the first row is the lowest
  isShown = false;
}

void Texture::SetPart(Int2 from, Image part) {
  // A part can be changed only in plain pixels, so the other two forms are unpacked into `image`
  // first. Both ways leave it with the lowest row first.
  if (!photo.empty()) Set(DecodeImage(photo));
  if (!ready.IsEmpty()) image = ready.Largest(), ready = {}, isShown = false;
  part.Flip();
  // From the top to the bottom: in a picture 100 high, a part 10 high at 20 begins at row 70.
  from.y = size.y - from.y - part.size.y;
  for (int y = 0; y < part.size.y; ++y)
    std::copy_n(part.Row(y), part.RowSize(), image.Row(from.y + y) + ptrdiff_t(4) * from.x);
  // If the texture isn't up to date on the processor, the next Upload sends the whole picture,
  // this part included.
  if (!isShown || context != Gpu::Context()) return;
  Gpu::BindTexture(Gpu::uploadSlot, number);
  glTexSubImage2D(GL_TEXTURE_2D, 0, from.x, from.y, part.size.x, part.size.y, GL_RGBA, GL_UNSIGNED_BYTE,
                  part.pixels.data());
  if (shrinks) glGenerateMipmap(GL_TEXTURE_2D);
}

/// On a screen this narrow the largest copy of an interface picture would never be seen.
constexpr int narrowScreen = 720;
// Gives 0 or 1. On a screen 720 wide, 512 x 300 skips its largest copy and 512 x 256 keeps it.
int Texture::CopiesToSkip() const {
  return shrinks && !ready.IsEmpty() && Window::Size().x <= narrowScreen && std::min(size.x, size.y) > 256;
}

void Texture::Upload() const {
  if (number && context == Gpu::Context()) glDeleteTextures(1, &number), Gpu::ForgetState();
  context = Gpu::Context();
  skipped = CopiesToSkip();
  isShown = true;
  glGenTextures(1, &number);
  Gpu::BindTexture(Gpu::uploadSlot, number);
  if (!ready.IsEmpty())
    UploadCopies();
  else if (!photo.empty())
    UploadPhoto();
  else
    UploadImage();
  GLint large = smooth ? GL_LINEAR : GL_NEAREST, edge = repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, large);
  // A filter that reads smaller copies needs them to exist, so it is chosen only with `shrinks`,
  // for which each way of uploading provides them.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, shrinks ? GL_LINEAR_MIPMAP_LINEAR : large);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
}

void Texture::UploadImage() const {
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, size.x, size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
  if (shrinks) glGenerateMipmap(GL_TEXTURE_2D);
}

void Texture::UploadCopies() const {
  int count = shrinks ? ready.CopyCount() - skipped : 1;
  // Shifting agrees with the halving of the copies, since a copy is skipped only when both sides
  // are above 256: 301 becomes 150 either way.
  Int2 largest = size >> skipped;
  glTexStorage2D(GL_TEXTURE_2D, count, GL_RGBA8, largest.x, largest.y);
  ready.ForEachCopy([&](int copy, Int2 copySize, const std::byte* pixels) {
    copy -= skipped;
    if (copy < 0 || copy >= count) return;
    glTexSubImage2D(GL_TEXTURE_2D, copy, 0, 0, copySize.x, copySize.y, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
  });
}

void Texture::UploadPhoto() const {
  // Without data this only reserves the room; the strips then fill it from the JPEG, so the
  // unpacked photo is never held whole here.
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, size.x, size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  ReadJpeg(photo, [this](int row, int rowCount, const uint8_t* pixels) {
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, row, size.x, rowCount, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
  });
  if (shrinks) glGenerateMipmap(GL_TEXTURE_2D);
}

void Texture::Prepare() const {
  if (Window::IsOpen()) Number();
}

unsigned Texture::Number() const {
  if (image.IsEmpty() && ready.IsEmpty() && photo.empty()) return Gpu::WhiteTexture();
  if (!isShown || context != Gpu::Context() || skipped != CopiesToSkip()) Upload();
  return number;
}

Vec2 Sprite::Pixels() const {
  if (region.size != Vec2(0)) return region.size;
  return texture ? Vec2(texture->Size()) : Vec2(0);
}

Rect Sprite::Region() const {
  if (!texture || region.size == Vec2(0)) return {Vec2(0), Vec2(1)};
  Vec2 whole = texture->Size();
  // The region's lower edge becomes its start: in a texture 200 high, a region that ends at 50
  // from the top starts at 1 - 50 / 200 = 0.75.
  return {{region.min.x / whole.x, 1 - region.Max().y / whole.y}, region.size / whole};
}

}  // namespace Engine
