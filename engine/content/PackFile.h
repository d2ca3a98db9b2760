#pragma once
// One packed content file: entries by guid and by path, each unpacked when it is asked for.
//
// "VPAK", the format's number, and a hash of everything after it; the file's size and where the index lies;
// the entries, LZ4-compressed where that helps; the index. Numbers are little-endian.
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/Hash128.h"
#include "engine/core/SharedBytes.h"

typedef struct XXH3_state_s XXH3_state_t;

namespace engine {

struct PackEntry {
  enum class Kind : uint8_t { kTemplate, kScene, kAsset, kFile };
  Hash128 guid;
  std::string path;  // "Hushwick/Ghost.template"
  Kind kind = Kind::kFile;
  uint64_t offset = 0;
  uint64_t storedSize = 0;  // smaller than the size when it is compressed
  uint64_t size = 0;
  std::vector<Hash128> needs;  // the assets that it refers to
};

struct Guids {
  size_t operator()(const Hash128& guid) const {
    size_t value;
    std::memcpy(&value, guid.bytes.data(), sizeof(value));
    return value;
  }
};

class PackFile {
 public:
  // Throws ContentError when there is no such file, or when it is none or cut.
  explicit PackFile(const std::string& file);
  ~PackFile();
  PackFile(const PackFile&) = delete;
  PackFile& operator=(const PackFile&) = delete;

  // Checks the next part of the file, at most so many bytes, and says how much of it is done, 0..1. Nothing
  // else may be asked before that is 1. Throws ContentError when the file is damaged.
  float Check(uint64_t bytes = UINT64_MAX);

  const std::string& File() const { return file_; }
  std::string_view Bytes() const { return {data_.get(), size_}; }
  const Hash128& Hash() const { return hash_; }
  const std::vector<PackEntry>& Entries() const { return entries_; }
  const PackEntry* Find(const Hash128& guid) const;
  // All that are called so but for their endings, or with it.
  std::vector<const PackEntry*> Find(std::string_view path) const;
  std::string Read(const PackEntry& entry) const;
  // The same, where it lies in the file when it isn't compressed.
  SharedBytes Share(const PackEntry& entry) const;
  // What was read needn't stay in memory; it comes back from the file.
  void LetGo() const;

  static constexpr char kMagic[] = {'V', 'P', 'A', 'K'};
  static constexpr uint32_t kFormat = 1;
  struct Header {
    char magic[4];
    uint32_t format;
    Hash128 hash;
    uint64_t size, indexOffset;
  };

 private:
  void ReadIndex();
  std::string_view Part(uint64_t offset, uint64_t size) const;
  std::string file_;
  std::shared_ptr<const char> data_;
  uint64_t size_ = 0, indexOffset_ = 0, checked_ = 0;
  XXH3_state_t* hashing_ = nullptr;
  Hash128 hash_;
  std::vector<PackEntry> entries_;
  std::unordered_map<Hash128, const PackEntry*, Guids> byGuid_;
  std::unordered_multimap<std::string_view, const PackEntry*> byPath_;  // without endings
};

}  // namespace engine
