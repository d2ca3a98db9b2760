/*
 * Encrypts texts with a key that lies in a file under the app's root. Protect() draws a nonce,
 * encrypts, and joins nonce, tag and hidden text in Base64 behind a mark. Reveal() takes the same
 * layout apart and gives none when the mark, the length or the tag doesn't fit. Both get the key
 * from StoredKey(), which reads or makes it at first use and then keeps it in memory.
 */
#include "engine/device/KeyStore.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <algorithm>
#include <memory>
#include <stdexcept>
#include <vector>

#include "engine/core/Log.h"
#include "engine/device/Application.h"
#include "engine/device/Files.h"

namespace engine {

namespace {

// "protected:" and, in Base64, a nonce of 12 bytes, a tag of 16, and the text encrypted with AES-256-GCM.
constexpr std::string_view kMark = "protected:";
// OpenSSL takes a nonce of 12 bytes for GCM unless told otherwise, so no call here sets the
// length.
constexpr size_t kKeyBytes = 32, kNonceBytes = 12, kTagBytes = 16;

using Bytes = std::vector<unsigned char>;
using Context = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

// OpenSSL reports failure as 0 or as a negative number, so whatever isn't 1 throws.
void Check(int result) {
  if (result != 1) throw std::runtime_error("The key store can't encrypt.");
}

Bytes RandomBytes(size_t count) {
  Bytes bytes(count);
  Check(RAND_bytes(bytes.data(), static_cast<int>(count)));
  return bytes;
}

Bytes ReadOrMakeKey(const std::string& path) {
  const std::string stored = Files::Read(path).value_or("");
  if (stored.size() == kKeyBytes) return {stored.begin(), stored.end()};
  // Content of another length can't be a key, but it is kept under another name before the new key
  // takes its place.
  if (!stored.empty()) Files::PutAside(path);
  Bytes key = RandomBytes(kKeyBytes);
  Files::TryToWrite(path, {reinterpret_cast<const char*>(key.data()), key.size()}, FileAccess::kOwnerOnly);
  return key;
}

// Where the file can't be read or written, there is a new key until the app ends: what others protected stays
// hidden, and nothing is lost for the day when the file can be read again.
const Bytes& StoredKey() {
  static std::string keyPath;
  static Bytes key;
  const std::string path = Application::Where().root + "/device.key";
  if (path == keyPath) return key;
  try {
    key = ReadOrMakeKey(path);
  } catch (const std::exception& problem) {
    Log::Warning(std::string("[KeyStore] ") + problem.what());
    key = RandomBytes(kKeyBytes);
  }
  // Set after a failure too: the replacement key then stays as long as the path does, and Reveal()
  // can read what Protect() made in the same run. Another root leads to another key.
  keyPath = path;
  return key;
}

std::string Base64(const Bytes& bytes) {
  // Four characters for every three bytes begun, and one for the zero byte that EVP_EncodeBlock()
  // adds: 28 bytes need 4 * 10 + 1 = 41. The resize then cuts the text to the 40 that count.
  std::string text(4 * ((bytes.size() + 2) / 3) + 1, '\0');
  text.resize(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), bytes.data(),
                              static_cast<int>(bytes.size())));
  return text;
}

std::optional<Bytes> FromBase64(std::string_view text) {
  Bytes bytes(text.size() / 4 * 3 + 3);
  int count = EVP_DecodeBlock(bytes.data(), reinterpret_cast<const unsigned char*>(text.data()),
                              static_cast<int>(text.size()));
  if (count < 0) return std::nullopt;
  // EVP_DecodeBlock() counts padding as bytes: 40 characters that end in "==" give 30, and two
  // less are the 28 that went in.
  for (size_t i = text.size(); i > 0 && text[i - 1] == '='; --i) --count;
  bytes.resize(std::max(0, count));
  return bytes;
}

}  // namespace

bool KeyStore::IsProtected(const std::string& stored) { return stored.starts_with(kMark); }

std::string KeyStore::Protect(const std::string& secret) {
  // GCM must not see a nonce twice under one key, so each call draws a new one. The same secret
  // therefore gives another text each time.
  Bytes nonce = RandomBytes(kNonceBytes), tag(kTagBytes), hidden(secret.size() + 16);
  Context context(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
  int length = 0, last = 0;
  Check(EVP_EncryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, StoredKey().data(), nonce.data()));
  Check(EVP_EncryptUpdate(context.get(), hidden.data(), &length,
                          reinterpret_cast<const unsigned char*>(secret.data()),
                          static_cast<int>(secret.size())));
  Check(EVP_EncryptFinal_ex(context.get(), hidden.data() + length, &last));
  // The tag is ready only after EVP_EncryptFinal_ex().
  Check(EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, kTagBytes, tag.data()));
  Bytes all = nonce;
  all.insert(all.end(), tag.begin(), tag.end());
  all.insert(all.end(), hidden.begin(), hidden.begin() + length + last);
  return std::string(kMark) + Base64(all);
}

std::optional<std::string> KeyStore::Reveal(const std::string& stored) {
  if (!IsProtected(stored)) return std::nullopt;
  std::optional<Bytes> all = FromBase64(std::string_view(stored).substr(kMark.size()));
  // An empty secret leaves exactly 28 bytes and passes. With fewer, the pointers below would leave
  // the buffer and size would be negative.
  if (!all || all->size() < kNonceBytes + kTagBytes) return std::nullopt;
  unsigned char* tag = all->data() + kNonceBytes;
  unsigned char* hidden = tag + kTagBytes;
  int size = static_cast<int>(all->size() - kNonceBytes - kTagBytes), length = 0, last = 0;
  Bytes secret(size + 16);
  Context context(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
  Check(EVP_DecryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, StoredKey().data(), all->data()));
  Check(EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, kTagBytes, tag));
  if (EVP_DecryptUpdate(context.get(), secret.data(), &length, hidden, size) != 1) return std::nullopt;
  // The tag is compared here, so nothing in secret may be used before this succeeds. A changed
  // text or another key ends here with none.
  if (EVP_DecryptFinal_ex(context.get(), secret.data() + length, &last) != 1) return std::nullopt;
  return std::string(secret.begin(), secret.begin() + length + last);
}

}  // namespace engine
