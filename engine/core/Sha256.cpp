/*
 * Feeds bytes piece by piece into an OpenSSL digest context, which the object owns and frees, and
 * writes the 32-byte result as text.
 */
#include "engine/core/Sha256.h"

#include <openssl/evp.h>

#include <stdexcept>

namespace engine {

void Sha256::Freer::operator()(evp_md_ctx_st* context) const { EVP_MD_CTX_free(context); }

// OpenSSL reports success here as 1; anything else throws, so a failed step never yields a sum.
static void Check(int result) {
  if (result != 1) throw std::runtime_error("SHA-256 can't be computed here.");
}

Sha256::Sha256() : context_(EVP_MD_CTX_new()) {
  Check(EVP_DigestInit_ex(context_.get(), EVP_sha256(), nullptr));
}

void Sha256::Add(std::string_view bytes) {
  Check(EVP_DigestUpdate(context_.get(), bytes.data(), bytes.size()));
}

std::string Sha256::Finish() {
  unsigned char digest[32];
  Check(EVP_DigestFinal_ex(context_.get(), digest, nullptr));
  std::string text;
  for (unsigned char byte : digest) {
    // The upper half comes first: 0x3a becomes "3a".
    text += "0123456789abcdef"[byte >> 4];
    text += "0123456789abcdef"[byte & 15];
  }
  return text;
}

std::string Sha256::Of(std::string_view bytes) {
  Sha256 sum;
  sum.Add(bytes);
  return sum.Finish();
}

}  // namespace engine
