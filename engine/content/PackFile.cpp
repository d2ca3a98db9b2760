/*
 * Maps a content file into memory and gives out its entries by guid or path. The constructor looks
 * at the header alone; Check then hashes the rest in steps and, when the hash agrees, calls
 * ReadIndex, which fills the entries and both maps. Until then the Find methods have nothing to
 * look in. Part is the one gate through which the index and the entries reach the mapped bytes,
 * and it refuses a range outside the file.
 */
#include "engine/content/PackFile.h"

#include <fcntl.h>
#include <lz4.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>
#include <xxhash.h>

#include <algorithm>
#include <cstring>

#include "engine/content/ByteReader.h"
#include "engine/content/ContentPath.h"

namespace engine {

// The hash can't cover itself, so hashing starts at the first field behind it.
static constexpr uint64_t kUnhashed = offsetof(PackFile::Header, size);
// Limits what a damaged index can make Read allocate, and keeps both sizes within the int that LZ4
// takes.
static constexpr uint64_t kLargest = 64u << 20;  // of one entry, unpacked

PackFile::PackFile(const std::string& file) : file_(file) {
  int opened = open(file.c_str(), O_RDONLY | O_CLOEXEC);
  if (opened < 0) throw ContentError(file + ": " + std::strerror(errno));
  struct stat status;
  Header header{};
  if (fstat(opened, &status) == 0 && status.st_size > static_cast<off_t>(sizeof(Header))) {
    size_ = static_cast<uint64_t>(status.st_size);
    void* mapped = mmap(nullptr, size_, PROT_READ, MAP_PRIVATE, opened, 0);
    if (mapped != MAP_FAILED)
      data_ = {static_cast<const char*>(mapped),
               [size = size_](const char* data) { munmap(const_cast<char*>(data), size); }};
  }
  // The mapping stays valid without the descriptor, and closing it here covers the throws below as
  // well.
  close(opened);
  if (data_) std::memcpy(&header, data_.get(), sizeof(header));
  std::string fault;
  // When the file was too short or couldn't be mapped, the header is still all zero and fails
  // here.
  if (std::memcmp(header.magic, kMagic, sizeof(kMagic)) != 0)
    fault = "this is no content file";
  else if (header.format != kFormat)
    fault = "this content file is of another version";
  else if (header.size != size_)
    fault =
        "the file is cut: it has " + std::to_string(size_) + " of " + std::to_string(header.size) + " bytes";
  else if (header.indexOffset < sizeof(Header) || header.indexOffset > size_)
    fault = "the file is damaged";
  if (!fault.empty()) throw ContentError(file + ": " + fault);
  hash_ = header.hash;
  indexOffset_ = header.indexOffset;
  checked_ = kUnhashed;
  // Made after the last throw above, because the destructor doesn't run for a constructor that
  // throws.
  hashing_ = XXH3_createState();
  XXH3_128bits_reset(hashing_);
}

PackFile::~PackFile() { XXH3_freeState(hashing_); }

float PackFile::Check(uint64_t bytes) {
  if (!hashing_) return 1;
  constexpr uint64_t kAtOnce = 4 << 20;  // in memory
  // A request for 10 MiB is hashed as 4, 4 and 2, and the pages are let go after each step, so
  // that checking a large file doesn't hold it all in memory.
  for (uint64_t left = std::min(bytes, size_ - checked_); left > 0;) {
    const uint64_t now = std::min(left, kAtOnce);
    XXH3_128bits_update(hashing_, data_.get() + checked_, now);
    checked_ += now;
    left -= now;
    LetGo();
  }
  if (checked_ < size_) return static_cast<float>(checked_) / static_cast<float>(size_);
  XXH128_canonical_t found;
  // The canonical form has a fixed byte order, so the digest can be compared with the stored bytes
  // on any machine.
  XXH128_canonicalFromHash(&found, XXH3_128bits_digest(hashing_));
  XXH3_freeState(hashing_);
  hashing_ = nullptr;
  if (std::memcmp(found.digest, hash_.bytes.data(), hash_.bytes.size()) != 0)
    throw ContentError(file_ + ": the file is damaged");
  ReadIndex();
  return 1;
}

// The hash tells of accidents, not of malice: everything is checked again as it is read.
void PackFile::ReadIndex() {
  ByteReader in(Part(indexOffset_, size_ - indexOffset_));
  // Sized once, before the maps take pointers to the entries and views as path keys. Growing
  // entries_ later would leave both dangling.
  entries_.resize(in.Count(20));
  for (PackEntry& entry : entries_) {
    entry.guid = in.Raw<Hash128>();
    entry.path = in.Text();
    entry.kind = static_cast<PackEntry::Kind>(in.Byte());
    entry.offset = in.Number();
    entry.storedSize = in.Number();
    entry.size = in.Number();
    entry.needs.resize(in.Count(sizeof(Hash128)));
    for (Hash128& need : entry.needs) need = in.Raw<Hash128>();
    if (entry.kind > PackEntry::Kind::kFile || entry.size > kLargest || entry.storedSize > entry.size)
      ByteReader::Damaged();
    // Called for its check alone: a bad range is found now and not at the first read.
    Part(entry.offset, entry.storedSize);
    // Of two entries with the same guid the first stays, while byPath_ keeps all that share a
    // path.
    byGuid_.emplace(entry.guid, &entry);
    byPath_.emplace(ContentPath::WithoutEnding(entry.path), &entry);
  }
}

std::string_view PackFile::Part(uint64_t offset, uint64_t size) const {
  // Subtracts instead of adding, since offset + size could wrap around. In a file of 100 bytes,
  // offset 90 with size 20 fails, as 20 is more than 10.
  if (offset > size_ || size > size_ - offset) ByteReader::Damaged();
  return {data_.get() + offset, size};
}

const PackEntry* PackFile::Find(const Hash128& guid) const {
  auto found = byGuid_.find(guid);
  return found == byGuid_.end() ? nullptr : found->second;
}

// Looks twice, because the keys have no endings: "Hushwick/Ghost" matches a key as it is, while
// "Hushwick/Ghost.template" is looked up without its ending and then compared with the full path.
std::vector<const PackEntry*> PackFile::Find(std::string_view path) const {
  std::vector<const PackEntry*> found;
  path = ContentPath::Inside(path);
  auto [first, last] = byPath_.equal_range(path);
  for (auto at = first; at != last; ++at) found.push_back(at->second);
  std::tie(first, last) = byPath_.equal_range(ContentPath::WithoutEnding(path));
  for (auto at = first; at != last; ++at)
    if (at->second->path == path) found.push_back(at->second);
  // In the order of the file: what a path means doesn't depend on chance.
  std::sort(found.begin(), found.end());
  // An entry whose path has no ending can come from both lookups; sorting has put the two side by
  // side.
  found.erase(std::unique(found.begin(), found.end()), found.end());
  return found;
}

void PackFile::LetGo() const { madvise(const_cast<char*>(data_.get()), size_, MADV_DONTNEED); }

SharedBytes PackFile::Share(const PackEntry& entry) const {
  if (entry.storedSize != entry.size) return Read(entry);
  // The view points into the mapping, so data_, whose deleter unmaps the file, goes along with it.
  return {Part(entry.offset, entry.storedSize), data_};
}

std::string PackFile::Read(const PackEntry& entry) const {
  std::string_view stored = Part(entry.offset, entry.storedSize);
  if (entry.storedSize == entry.size) return std::string(stored);
  std::string bytes(entry.size, '\0');
  int size = LZ4_decompress_safe(stored.data(), bytes.data(), static_cast<int>(stored.size()),
                                 static_cast<int>(bytes.size()));
  // LZ4 gives a negative number on failure, so this catches bad data as well as a result that is
  // too short.
  if (size != static_cast<int>(entry.size)) ByteReader::Damaged();
  return bytes;
}

}  // namespace engine
