/*
 * Collects contents in memory behind room for a header, then appends an index and writes it all as
 * one file. Add stores bytes and notes their place; Write comes after the last Add, since it lists
 * the entries known by then.
 */
#include "tools/author/PackWriter.h"

#include <lz4hc.h>
#include <xxhash.h>

#include <cstring>

#include "engine/content/ByteWriter.h"
#include "tools/author/WholeFile.h"

namespace author {

using namespace engine;

Hash128 HashOf(std::string_view bytes) {
  Hash128 found;
  XXH128_canonical_t hash;
  // The canonical form has a fixed byte order, so the hash is the same on every machine.
  XXH128_canonicalFromHash(&hash, XXH3_128bits(bytes.data(), bytes.size()));
  std::memcpy(found.bytes.data(), hash.digest, found.bytes.size());
  return found;
}

static std::string Compress(const std::string& bytes) {
  std::string packed(bytes.size(), '\0');
  // The output may be no longer than the input; LZ4 returns 0 if it doesn't fit. 1000 bytes must
  // shrink to 950 or fewer, and inputs under 20 bytes stay as they are.
  int size = LZ4_compress_HC(bytes.data(), packed.data(), static_cast<int>(bytes.size()),
                             static_cast<int>(packed.size()), 9);
  // Unpacking has to be worth its time.
  if (size == 0 || static_cast<size_t>(size) > bytes.size() / 20 * 19) return bytes;
  packed.resize(static_cast<size_t>(size));
  return packed;
}

void PackWriter::Add(PackEntry entry, const std::string& bytes, Squeeze squeeze) {
  // For repeated bytes the first call's place and squeeze hold.
  auto [known, fresh] = stored_.emplace(HashOf(bytes), Stored{});
  if (fresh) {
    std::string packed = squeeze == Squeeze::kYes ? Compress(bytes) : bytes;
    // The offset counts from the start of the file, header included, and must be taken before
    // appending.
    known->second = {data_.size(), packed.size()};
    data_ += packed;
  }
  entry.offset = known->second.offset;
  entry.storedSize = known->second.size;
  entry.size = bytes.size();
  entries_.push_back(std::move(entry));
}

void PackWriter::Write(const std::string& file) {
  ByteWriter index;
  index.Number(entries_.size());
  for (const PackEntry& entry : entries_) {
    index.Raw(entry.guid);
    index.Text(entry.path);
    index.Byte(static_cast<uint8_t>(entry.kind));
    index.Number(entry.offset);
    index.Number(entry.storedSize);
    index.Number(entry.size);
    index.Number(entry.needs.size());
    for (const Hash128& need : entry.needs) index.Raw(need);
  }
  PackFile::Header header{{}, PackFile::kFormat, {}, data_.size() + index.bytes.size(), data_.size()};
  std::memcpy(header.magic, PackFile::kMagic, sizeof(header.magic));
  data_ += index.bytes;
  // The hash covers everything from the size field on, so the header goes in once before hashing
  // and again with the hash.
  std::memcpy(data_.data(), &header, sizeof(header));
  size_t hashed = offsetof(PackFile::Header, size);
  header.hash = HashOf(std::string_view(data_).substr(hashed));
  std::memcpy(data_.data(), &header, sizeof(header));
  WriteWholeFile(file, data_);
}

}  // namespace author
