#include "framework/base/values/Hashes.h"

#include <openssl/evp.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

#include "engine/core/Hash128.h"

namespace MirelStorage {

static const unsigned char* Bytes(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}
static unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

// The library's functions give 1 for success.
static void Check(int result) {
  if (result != 1) throw std::runtime_error("The data can't be encrypted or decrypted.");
}

AESHasher::Key AESHasher::GetHashKey(std::string_view hashKey, std::string_view salt) {
  Key key;
  Check(PKCS5_PBKDF2_HMAC_SHA1(hashKey.data(), static_cast<int>(hashKey.size()), Bytes(salt),
                               static_cast<int>(salt.size()), 1000, key.size(), key.data()));
  return key;
}

// AES-128 in CBC mode. The key is the first vector, too.
static std::string RunCipher(const AESHasher::Key& key, std::string_view data, bool encrypt) {
  std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                          &EVP_CIPHER_CTX_free);
  Check(EVP_CipherInit_ex(context.get(), EVP_aes_128_cbc(), nullptr, key.data(), key.data(), encrypt));
  Check(EVP_CIPHER_CTX_set_padding(context.get(), 0));
  std::string out(data.size() + key.size(), '\0');
  int length = 0, last = 0;
  Check(EVP_CipherUpdate(context.get(), Bytes(out), &length, Bytes(data), static_cast<int>(data.size())));
  Check(EVP_CipherFinal_ex(context.get(), Bytes(out) + length, &last));
  out.resize(static_cast<size_t>(length + last));
  return out;
}

std::string AESHasher::EncryptBytes(const Key& key, std::string_view data) {
  std::string filled(data);
  filled.resize((data.size() + key.size() - 1) / key.size() * key.size());
  return RunCipher(key, filled, true);
}
std::string AESHasher::DecryptBytes(const Key& key, std::string_view encryptedData) {
  return RunCipher(key, encryptedData, false);
}

std::string AESHasher::Encrypt(const Key& key, std::string_view text) {
  return Base64::Encode(EncryptBytes(key, text));
}
std::string AESHasher::Decrypt(const Key& key, std::string_view encryptedBase64) {
  return DecryptBytes(key, Base64::Decode(encryptedBase64));
}

std::string Base64::Encode(std::string_view bytes) {
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
  text.resize(
      static_cast<size_t>(EVP_EncodeBlock(Bytes(text), Bytes(bytes), static_cast<int>(bytes.size()))));
  return text;
}
std::string Base64::Decode(std::string_view text) {
  std::string data(text.size() + 3, '\0');
  int length = EVP_DecodeBlock(Bytes(data), Bytes(text), static_cast<int>(text.size()));
  if (length < 0) throw std::runtime_error("This is no Base64.");
  auto padding = std::count(text.end() - std::min<size_t>(text.size(), 2), text.end(), '=');
  data.resize(static_cast<size_t>(length - padding));
  return data;
}

std::string MD5Hash::Hash(std::string_view input) {
  engine::Hash128 hash;
  Check(EVP_Digest(input.data(), input.size(), hash.bytes.data(), nullptr, EVP_md5(), nullptr));
  return hash.ToText();
}

}  // namespace MirelStorage
