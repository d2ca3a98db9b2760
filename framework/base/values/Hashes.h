#pragma once
// The cipher and the digests of stored files. Their forms are fixed by the files that exist.
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace MirelStorage {

class Base64 {
 public:
  static std::string Encode(std::string_view bytes);
  static std::string Decode(std::string_view text);  // throws std::runtime_error when it is none
};

class AESHasher {
 public:
  using Key = std::array<uint8_t, 16>;
  // Throws std::runtime_error for what can't be decrypted. Zeros that fill up the last block come back as
  // well.
  static Key GetHashKey(std::string_view hashKey, std::string_view salt);
  static std::string Encrypt(const Key& key, std::string_view text);  // as Base64
  static std::string Decrypt(const Key& key, std::string_view encryptedBase64);
  static std::string EncryptBytes(const Key& key, std::string_view data);
  static std::string DecryptBytes(const Key& key, std::string_view encryptedData);
};

class MD5Hash {
 public:
  static std::string Hash(std::string_view input);  // 32 small hexadecimal digits
};

}  // namespace MirelStorage
