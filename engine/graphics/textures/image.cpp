/*
 * Turns PNG and JPEG files into pixels of four bytes, RGBA, and back. DecodeImage chooses the
 * decoder by the first bytes of the file, while ReadJpeg hands out a JPEG in strips, so that the
 * whole picture is never in memory at once. Errors of either library become std::runtime_error,
 * and owners such as `closing` release the library's state on that way too.
 */
#include "engine/graphics/textures/image.h"

#include <jpeglib.h>
#include <png.h>

namespace Engine {

constexpr int largestSide = 8192;

void Image::Flip() {
  // Of 5 rows, 0 and 4 change places, then 1 and 3; the middle one stays.
  for (int y = 0; y < size.y / 2; ++y) std::swap_ranges(Row(y), Row(y + 1), Row(size.y - 1 - y));
}

// 64 bits hold the libraries' unsigned sizes without turning large ones negative. Called before
// pixels are allocated, it limits a picture to 8192 * 8192 * 4 bytes, 256 MiB.
static void CheckSize(int64_t width, int64_t height) {
  if (width < 1 || height < 1 || width > largestSide || height > largestSide)
    throw std::runtime_error("a picture of " + std::to_string(width) + " x " + std::to_string(height) +
                             " pixels; 1 to " + std::to_string(largestSide) + " are possible");
}

static Image DecodePng(std::span<const std::byte> file) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&png, file.data(), file.size()))
    throw std::runtime_error(std::string("damaged PNG: ") + png.message);
  std::unique_ptr<png_image, void (*)(png_image*)> closing(&png, [](png_image* image) { png_image_free(image); });
  CheckSize(png.width, png.height);
  // Has to be set between the two reading steps: PNG_IMAGE_SIZE depends on it, and the second step
  // converts whatever the file holds to it.
  png.format = PNG_FORMAT_RGBA;
  Image image;
  image.size = {png.width, png.height};
  image.pixels.resize(PNG_IMAGE_SIZE(png));
  if (!png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr))
    throw std::runtime_error(std::string("damaged PNG: ") + png.message);
  return image;
}

// The library's own handler ends the whole program, and its callers count on this function not
// returning.
[[noreturn]] static void ThrowJpegError(j_common_ptr jpeg) {
  char message[JMSG_LENGTH_MAX];
  jpeg->err->format_message(jpeg, message);
  throw std::runtime_error((jpeg->is_decompressor ? "damaged JPEG: " : "can't write a JPEG: ") + std::string(message));
}

namespace {

/// Gives one row after the other, from the top.
class JpegReader {
public:
  // The file's bytes aren't copied and have to outlive the reader. The reader must stay in its
  // place, as jpeg points to errors and closing to jpeg. The colour space is set after the header
  // is read, because reading the header sets defaults.
  explicit JpegReader(std::span<const std::byte> file) {
    jpeg.err = jpeg_std_error(&errors);
    errors.error_exit = ThrowJpegError;
    errors.output_message = [](j_common_ptr) {};
    jpeg_create_decompress(&jpeg);
    closing.reset(&jpeg);
    jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(file.data()), file.size());
    jpeg_read_header(&jpeg, TRUE);
    CheckSize(jpeg.image_width, jpeg.image_height);
    jpeg.out_color_space = JCS_EXT_RGBA;
  }
  Int2 Size() const { return {jpeg.image_width, jpeg.image_height}; }
  void ReadRow(uint8_t* row) {
    // Decompression starts with the first row, so asking for the size costs no more than the
    // header. Call it at most once for each row.
    if (jpeg.output_scanline == 0) jpeg_start_decompress(&jpeg);
    jpeg_read_scanlines(&jpeg, &row, 1);
  }

private:
  struct Closing {
    void operator()(jpeg_decompress_struct* jpeg) const { jpeg_destroy_decompress(jpeg); }
  };
  jpeg_error_mgr errors;
  jpeg_decompress_struct jpeg;
  // Declared last and so destroyed first, while jpeg and errors still exist. It also cleans up
  // when the constructor throws after creating the decompressor.
  std::unique_ptr<jpeg_decompress_struct, Closing> closing;
};

}  // namespace

static Image DecodeJpeg(std::span<const std::byte> file) {
  JpegReader jpeg(file);
  Image image{.size = jpeg.Size(), .pixels = {}};
  image.pixels.resize(image.RowSize() * size_t(image.size.y));
  for (int y = 0; y < image.size.y; ++y) jpeg.ReadRow(image.Row(y));
  return image;
}

static bool Starts(std::span<const std::byte> file, std::initializer_list<int> bytes) {
  // The length is tested first, so that a short file isn't read past its end.
  return file.size() > bytes.size() &&
         std::equal(bytes.begin(), bytes.end(), file.begin(), [](int a, std::byte b) { return std::byte(a) == b; });
}

bool IsJpeg(std::span<const std::byte> file) { return Starts(file, {0xff, 0xd8}); }
Int2 SizeOfJpeg(std::span<const std::byte> file) { return JpegReader(file).Size(); }

void ReadJpeg(std::span<const std::byte> file,
              const std::function<void(int row, int rowCount, const uint8_t* pixels)>& takeStrip) {
  constexpr int mostRows = 32;
  JpegReader jpeg(file);
  const Int2 size = jpeg.Size();
  Image strip{.size = {size.x, mostRows}, .pixels = {}};
  strip.pixels.resize(strip.RowSize() * mostRows);
  // Strips come from the top, but rows within one lie bottom up, and `row` counts from the bottom.
  // A height of 70 gives (38, 32), (6, 32) and (0, 6). The strip's memory is used again, so
  // takeStrip must not keep the pointer.
  for (int left = size.y; left > 0;) {
    const int rowCount = std::min(left, mostRows);
    for (int y = rowCount; y-- > 0;) jpeg.ReadRow(strip.Row(y));
    left -= rowCount;
    takeStrip(left, rowCount, strip.pixels.data());
  }
}

Image DecodeImage(std::span<const std::byte> file) {
  if (Starts(file, {0x89, 'P', 'N', 'G'})) return DecodePng(file);
  if (IsJpeg(file)) return DecodeJpeg(file);
  throw std::runtime_error("neither a PNG nor a JPEG");
}

std::vector<std::byte> EncodePng(const Image& image) {
  png_image png{};
  png.version = PNG_IMAGE_VERSION;
  png.width = image.size.x, png.height = image.size.y;
  png.format = PNG_FORMAT_RGBA;
  std::vector<std::byte> file(PNG_IMAGE_PNG_SIZE_MAX(png));
  // Goes in as the room there is and comes back as the bytes used; the buffer starts at the
  // largest possible size, so one call is enough.
  png_alloc_size_t size = file.size();
  if (!png_image_write_to_memory(&png, file.data(), &size, 0, image.pixels.data(), 0, nullptr))
    throw std::runtime_error(std::string("can't write a PNG: ") + png.message);
  file.resize(size);
  return file;
}

constexpr int jpegQuality = 84;  // of 100

std::vector<std::byte> EncodeJpeg(const Image& image) {
  jpeg_error_mgr errors;
  jpeg_compress_struct jpeg;
  jpeg.err = jpeg_std_error(&errors);
  errors.error_exit = ThrowJpegError;
  jpeg_create_compress(&jpeg);
  unsigned char* file = nullptr;
  unsigned long size = 0;
  auto close = [&](jpeg_compress_struct* all) { jpeg_destroy_compress(all), std::free(file); };
  // The library allocates `file` with malloc, so std::free has to release it. That happens after
  // the returned vector has copied the bytes.
  std::unique_ptr<jpeg_compress_struct, decltype(close)> closing(&jpeg, close);
  jpeg_mem_dest(&jpeg, &file, &size);
  jpeg.image_width = unsigned(image.size.x), jpeg.image_height = unsigned(image.size.y);
  jpeg.input_components = 4, jpeg.in_color_space = JCS_EXT_RGBA;
  // Needs the input colour space set before it, and would overwrite a quality set earlier. JPEG
  // has no alpha, so that channel is lost.
  jpeg_set_defaults(&jpeg);
  jpeg_set_quality(&jpeg, jpegQuality, TRUE);
  jpeg_start_compress(&jpeg, TRUE);
  while (jpeg.next_scanline < jpeg.image_height) {
    auto* row = const_cast<JSAMPROW>(image.pixels.data() + image.RowSize() * jpeg.next_scanline);
    jpeg_write_scanlines(&jpeg, &row, 1);
  }
  // `file` and `size` are final only after this call.
  jpeg_finish_compress(&jpeg);
  auto* bytes = reinterpret_cast<const std::byte*>(file);
  return {bytes, bytes + size};
}

}  // namespace Engine
