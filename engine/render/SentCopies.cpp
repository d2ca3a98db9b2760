#include "engine/render/SentCopies.h"

#include <algorithm>
#include <cstdint>
#include <unordered_map>

#include "engine/core/Time.h"
#include "engine/render/Gpu.h"
#include "engine/render/Texture.h"

namespace engine {

namespace {

struct Copies {
  int wanted, sent;
  int64_t lastWanted;  // the frame in which the largest of them was
};
// Not destroyed: textures may go later.
auto& copies = *new std::unordered_map<const Texture*, Copies>;

// Less isn't worth it.
int Smallest(const Texture& texture) {
  constexpr int kPixels = 128 * 128;
  int copy = 0;
  for (int pixels = texture.Width() * texture.Height(); pixels >= 4 * kPixels; pixels /= 4) ++copy;
  return copy;
}

}  // namespace

void SentCopies::Want(const Texture& texture, int copy) {
  if (!GpuIsSoftware() || !texture.IsFromFile()) return;
  copy = std::min(copy, Smallest(texture));
  const auto [known, isNew] = copies.try_emplace(&texture, Copies{copy, copy, 0});
  Copies& all = known->second;
  all.wanted = std::min(all.wanted, copy);
  if (copy <= all.sent) all.lastWanted = Time::FrameCount();
}

int SentCopies::Wanted(const Texture& texture) {
  const auto known = copies.find(&texture);
  return known == copies.end() ? 0 : known->second.wanted;
}

bool SentCopies::Lacks(const Texture& texture) {
  const auto known = copies.find(&texture);
  return known != copies.end() && known->second.wanted < known->second.sent;
}

void SentCopies::NoteSent(const Texture& texture, int copy) {
  if (const auto known = copies.find(&texture); known != copies.end()) known->second.sent = copy;
}

void SentCopies::Forget(const Texture& texture) { copies.erase(&texture); }

bool SentCopies::IsTooMuch(const Texture& texture, int frames) {
  const auto known = copies.find(&texture);
  return known != copies.end() && known->second.lastWanted < Time::FrameCount() - frames;
}

}  // namespace engine
