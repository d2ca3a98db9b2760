/*
 * Remembers for each texture the largest copy that draws have wanted and the largest that was
 * sent. Want widens the wish, NoteSent records an upload, and Lacks compares the two. Copies are
 * counted in halvings, so a lower number is a larger picture. Textures without an entry are
 * answered as if everything were wanted.
 */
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
  bool wantsSmaller, hasSmaller;
};
// Not destroyed: textures may go later.
auto& copies = *new std::unordered_map<const Texture*, Copies>;

// Less isn't worth it.
int Smallest(const Texture& texture) {
  constexpr int kPixels = 128 * 128;
  int copy = 0;
  // Each copy has a quarter of the pixels: 512 x 512 goes down to 256 and 128, which gives 2.
  for (int pixels = texture.Width() * texture.Height(); pixels >= 4 * kPixels; pixels /= 4) ++copy;
  return copy;
}

}  // namespace

void SentCopies::Want(const Texture& texture, int copy, bool andSmaller) {
  if (!GpuIsSoftware() || !texture.IsFromFile()) return;
  const int smallest = Smallest(texture);
  andSmaller = andSmaller || copy > smallest;
  copy = std::min(copy, smallest);
  // A new entry takes its first wish as already sent, so Lacks stays false until a draw wants
  // more.
  const auto [known, isNew] = copies.try_emplace(&texture, Copies{copy, copy, 0, andSmaller, andSmaller});
  Copies& all = known->second;
  // Must come before `wanted` is lowered: two draws that want different sizes need a copy below
  // the largest.
  all.wantsSmaller = all.wantsSmaller || andSmaller || copy != all.wanted;
  all.wanted = std::min(all.wanted, copy);
  if (copy <= all.sent) all.lastWanted = Time::FrameCount();
}

int SentCopies::Wanted(const Texture& texture) {
  const auto known = copies.find(&texture);
  return known == copies.end() ? 0 : known->second.wanted;
}

bool SentCopies::WantsSmaller(const Texture& texture) {
  const auto known = copies.find(&texture);
  return known == copies.end() || known->second.wantsSmaller;
}

bool SentCopies::Lacks(const Texture& texture) {
  const auto known = copies.find(&texture);
  if (known == copies.end()) return false;
  const Copies& all = known->second;
  return all.wanted < all.sent || (all.wantsSmaller && !all.hasSmaller);
}

void SentCopies::NoteSent(const Texture& texture, int copy, bool andSmaller) {
  const auto known = copies.find(&texture);
  if (known == copies.end()) return;
  known->second.sent = copy;
  known->second.hasSmaller = andSmaller;
}

// Entries go by address, so one left behind would pass to a new texture in the same place.
void SentCopies::Forget(const Texture& texture) { copies.erase(&texture); }

bool SentCopies::IsTooMuch(const Texture& texture, int frames) {
  const auto known = copies.find(&texture);
  return known != copies.end() && known->second.lastWanted < Time::FrameCount() - frames;
}

}  // namespace engine
