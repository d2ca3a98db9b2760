#pragma once
// What a child or a parent would miss: a file with a checksum, and beside it what it held before
// ("world.xml.bak"). At every moment one of the two is whole, whenever the app is killed.
//   SavedFile file(path);
//   if (!file.Write(text)) TryAgainLater();
//   if (!file.Read([&](std::string_view saved) { world = Parse(saved); })) world = {};
// Files from before there were checksums still open.
#include <functional>
#include <string>
#include <string_view>

#include "engine/device/Files.h"

namespace engine {

enum class SavedForm : uint8_t {
  kText,
  kCompressed,
  kBare  // as it is, without a checksum: what other programs open, a photo for instance
};

class SavedFile {
 public:
  static constexpr size_t kMostCompressed = 1 << 20;  // bytes that a compressed file can hold, packed or not

  explicit SavedFile(std::string path, SavedForm form = SavedForm::kText,
                     FileAccess access = FileAccess::kNormal)
      : path_(std::move(path)), form_(form), access_(access) {}

  using Understand = std::function<void(std::string_view)>;
  // Gives `understand` what was saved last. When that is damaged, or when `understand` throws, the file is
  // put aside as "world.xml.damaged" and `understand` is called with the backup: it must begin from scratch
  // each time. False when nothing could be read: all begins anew. Never throws.
  // `wasDamaged` says whether the file itself was put aside.
  bool Read(const Understand& understand, bool* wasDamaged = nullptr) const;

  // Makes missing folders. False when the disk refuses, or when it is too large for a compressed file: the
  // reason is in the log, and the file is as it was. Never throws: play goes on.
  [[nodiscard]] bool Write(std::string_view content) const;

  // The same for what is forgotten when a toy is left: what the disk refuses is held, and read instead of the
  // file. It is tried again now and then, and when the app goes or ends.
  bool WriteOrHold(std::string_view content) const;
  static bool WriteHeld();  // true when the disk has taken something
  static size_t HeldBytes();
  static void ForgetHeld(const std::string& folder);  // for who deletes a folder

  // Both take the backup along. False when the disk refuses.
  [[nodiscard]] bool Rename(const std::string& path);
  bool Delete() const;

  const std::string& Path() const { return path_; }
  std::string BackupPath() const { return path_ + ".bak"; }

 private:
  bool ReadHeld(const Understand& understand) const;
  std::string Packed(std::string_view content) const;
  std::string Unpacked(std::string_view stored) const;
  enum class Found { kNothing, kDamaged, kWhole };
  Found TryToRead(const std::string& file, const Understand& understand) const;
  void Restore() const;
  void Replace(std::string_view stored) const;
  void KeepBackup() const;
  std::string path_;
  SavedForm form_;
  FileAccess access_;
};

}  // namespace engine
