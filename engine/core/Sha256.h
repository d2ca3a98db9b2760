#pragma once
// The checksum that nobody can make fit other bytes, as they come.
#include <memory>
#include <string>
#include <string_view>

struct evp_md_ctx_st;

namespace engine {

class Sha256 {
 public:
  Sha256();
  void Add(std::string_view bytes);
  std::string Finish();  // 64 small hexadecimal digits; nothing can be added afterwards
  static std::string Of(std::string_view bytes);

 private:
  struct Freer {
    void operator()(evp_md_ctx_st* context) const;
  };
  std::unique_ptr<evp_md_ctx_st, Freer> context_;
};

}  // namespace engine
