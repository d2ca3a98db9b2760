/*
 * Turns bytes into a strip of coloured blocks and reads them out of a photo again. CreateImageData
 * fills the blocks row by row, three bits each and the lowest first; Find walks them in the same
 * order, looks at one pixel in each and takes the confetti off. The two share the marks, the tones
 * and the confetti, so a change to one of these makes earlier strips unreadable.
 */
#include "modules/Jiggum/photo/BlockCode.h"

#include "modules/Jiggum/photo/TextureBlitter.h"

using namespace engine;

namespace Jiggum {

// The first row and column are marks that tell the strip from a picture: white and dark in turn.
static bool IsMark(int x, int y) { return x == 0 || y == 0; }
static bool IsWhite(int x, int y) { return (x + y) % 2 == 0; }
static constexpr int kBitsABlock = 3;

// Soft colours look better than pure ones, and are as easy to tell apart.
static constexpr uint8_t kLow = 120, kHighTone = 250, kBetween = 185;
static Color32 ColorOf(int bits) {
  auto tone = [&](int bit) { return bits >> bit & 1 ? kHighTone : kLow; };
  return {tone(0), tone(1), tone(2)};
}
// The threshold lies midway between the tones, so a channel may drift by almost 65 either way and
// still give the right bit.
static int BitsOf(Color32 color) {
  return (color.r > kBetween ? 1 : 0) | (color.g > kBetween ? 2 : 0) | (color.b > kBetween ? 4 : 0);
}
// Turns what repeats, as empty cells do, into confetti.
static int Confetti(int x, int y) { return (x * 73 ^ y * 151 ^ x * y * 29) >> 2 & 7; }

void BlockCode::Draw(Texture& photo, const std::string& bytes) {
  TextureBlitter::Blit(photo, *CreateImageData(bytes), kMargin, kMargin, false);
}

Ref<Texture> BlockCode::CreateImageData(const std::string& bytes) {
  const Ref<Texture> image = MakeAsset<Texture>(kWide * kBlock, kHigh * kBlock);
  size_t bit = 0;
  // Past the last byte it yields zeros, which fill up the strip.
  const auto next = [&]() -> int {
    const size_t at = bit++;
    return at / 8 < bytes.size() ? static_cast<uint8_t>(bytes[at / 8]) >> at % 8 & 1 : 0;
  };
  for (int y = 0; y < kHigh; ++y)
    for (int x = 0; x < kWide; ++x) {
      int bits = IsWhite(x, y) ? 7 : 0;
      if (!IsMark(x, y)) {
        bits = 0;
        for (int i = 0; i < kBitsABlock; ++i) bits |= next() << i;
        // Find applies the same exclusive or, and twice restores the bits.
        bits ^= Confetti(x, y);
      }
      const Color32 color = ColorOf(bits);
      for (int i = 0; i < kBlock * kBlock; ++i)
        image->SetPixel(x * kBlock + i % kBlock, y * kBlock + i / kBlock, color);
    }
  return image;
}

std::string BlockCode::Find(const Texture& photo, size_t count) {
  if (photo.Width() != photo.Height() || photo.Width() < kPhoto / 2) return {};
  const float scale = static_cast<float>(photo.Width()) / kPhoto;
  const auto bitsAt = [&](int x, int y) {
    // Aims at the middle of a block, farthest from its blurred edges: in a photo of 320 pixels the
    // first one is read at (12 + 3) * 0.5, pixel 7.
    return BitsOf(
        photo.Pixel(static_cast<int>((static_cast<float>(kMargin + x * kBlock) + kBlock / 2.0f) * scale),
                    static_cast<int>((static_cast<float>(kMargin + y * kBlock) + kBlock / 2.0f) * scale)));
  };
  std::string bytes(count, 0);
  size_t bit = 0;
  for (int y = 0; y < kHigh; ++y)
    for (int x = 0; x < kWide; ++x) {
      int bits = bitsAt(x, y);
      if (IsMark(x, y)) {
        // A single wrong mark among the 116 means there is no strip.
        if (bits != (IsWhite(x, y) ? 7 : 0)) return {};
        continue;
      }
      bits ^= Confetti(x, y);
      for (int i = 0; i < kBitsABlock; ++i, ++bit)
        if (bit / 8 < count) bytes[bit / 8] = static_cast<char>(bytes[bit / 8] | (bits >> i & 1) << bit % 8);
    }
  return bytes;
}

}  // namespace Jiggum
