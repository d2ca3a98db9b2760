#pragma once
// Whole files, read and replaced in one go.
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class FileAccess : bool { kNormal, kOwnerOnly };

class Files {
 public:
  // None when there is no such file. Throws std::runtime_error when it is there and can't be read.
  static std::optional<std::string> Read(const std::string& path);
  // Through a temporary file beside it: the old content stays until the new one is written whole. Makes
  // missing folders. Throws std::runtime_error with the reason.
  static void Write(const std::string& path, std::string_view bytes, FileAccess access = FileAccess::kNormal);
  // The same for what play can do without, a picture for instance: false when the disk refuses, and a warning
  // with the reason.
  static bool TryToWrite(const std::string& path, std::string_view bytes,
                         FileAccess access = FileAccess::kNormal);
  // The first half of Write: gives the name of the temporary file. Whoever calls it renames that.
  static std::string WriteBeside(const std::string& path, std::string_view bytes, FileAccess access);
  // What Write leaves in a folder, and in those below it, when the app is killed.
  static void DeleteLeftovers(const std::string& folder);
  static bool Exists(const std::string& path);
  static bool Delete(const std::string& path);  // a file, or a folder with everything in it
  static void MakeFolder(const std::string& path, FileAccess access = FileAccess::kNormal);
  static std::vector<std::string> List(const std::string& folder);  // names, in order
  // Renames a file that can't be read to "name.damaged", or to "name.damaged-2" ... Gives the new name.
  static std::string PutAside(const std::string& path);
};

}  // namespace engine
