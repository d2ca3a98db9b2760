#pragma once
// A file's bytes: a text of their own, or a part of a mapped file, which stays mapped while somebody has them.
// Copies share them.
#include <memory>
#include <string>
#include <string_view>
#include <utility>

namespace engine {

class SharedBytes {
 public:
  SharedBytes() = default;
  SharedBytes(std::string text) : text_(std::make_shared<std::string>(std::move(text))), bytes_(*text_) {}
  SharedBytes(std::string_view part, std::shared_ptr<const void> file)
      : file_(std::move(file)), bytes_(part) {}

  std::string_view View() const { return bytes_; }
  const char* data() const { return bytes_.data(); }
  size_t size() const { return bytes_.size(); }
  bool empty() const { return bytes_.empty(); }
  // As a text, copied only where somebody else has them, too.
  std::string Take() && { return text_ && text_.use_count() == 1 ? std::move(*text_) : std::string(bytes_); }

 private:
  std::shared_ptr<std::string> text_;
  std::shared_ptr<const void> file_;
  std::string_view bytes_;
};

}  // namespace engine
