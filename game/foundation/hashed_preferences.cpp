/*
 * Stores each value in readable form in `Preferences`, beside two more entries: an MD5 check value
 * and the index of the key text that went into it. A setter writes the value and then both
 * entries. A getter reads the value, computes the check value anew with the stored index, and
 * returns the value only if the two agree, else `missing`. The key texts come from a settings
 * file.
 */
#include "game/foundation/hashed_preferences.h"

#include <openssl/evp.h>

namespace {

constexpr int KeyCount = 8;

// Part of every check value: changing these texts invalidates all stored values.
struct PrivateTexts {
  std::string PrivateKey;
  std::vector<std::string> Keys;

  PrivateTexts() {
    const std::string path = Files::ContentFolder() + "/settings/hashed_preferences.json";
    try {
      Json settings = Json::parse(Files::Read(path).value());
      PrivateKey = settings.at("privateKey");
      Keys = settings.at("keys");
    } catch (const std::exception& error) {
      throw std::runtime_error(fmt::format("{}: {}", path, error.what()));
    }
    // `CheckValue` indexes this list without a test of its own, so exactly as many texts as
    // `KeyCount` must be there: indexes 0 to 7 are valid.
    if (Keys.size() != KeyCount) throw std::runtime_error(fmt::format("{}: keys must be {} texts", path, KeyCount));
  }
};
const Static<PrivateTexts> s_texts;

std::string CheckKey(const std::string& key) { return key + "_encryption_check"; }
std::string UsedKey(const std::string& key) { return key + "_used_key"; }

std::string Md5(const std::string& text) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned int size = 0;
  if (!EVP_Digest(text.data(), text.size(), digest, &size, EVP_md5(), nullptr))
    throw std::runtime_error("[HashedPreferences] MD5 is not to be had");
  std::string digits;
  // Two digits for each of the 16 bytes, with a leading zero as in 0a, so the text has 32
  // characters.
  for (unsigned int i = 0; i < size; i++) digits += fmt::format("{:02x}", digest[i]);
  return digits;
}

// The kind is hashed along with the value, so an entry saved as the int 5 does not pass as the
// string "5". `usedKey` must be a valid index.
std::string CheckValue(const std::string& kind, const std::string& value, int usedKey) {
  return Md5(fmt::format("{}_{}_{}_{}", kind, s_texts->PrivateKey, s_texts->Keys[usedKey], value));
}

void SaveEncryption(const std::string& key, const std::string& kind, const std::string& value) {
  int usedKey = Random::Int(0, KeyCount);
  Preferences::SetText(CheckKey(key), CheckValue(kind, value, usedKey));
  Preferences::SetInt(UsedKey(key), usedKey);
}

bool CheckEncryption(const std::string& key, const std::string& kind, const std::string& value) {
  int usedKey = Preferences::GetInt(UsedKey(key));
  // The stored index may be any number, so its range is tested first; && then skips `CheckValue`,
  // which would read outside the list.
  return usedKey >= 0 && usedKey < KeyCount && Preferences::GetText(CheckKey(key)) == CheckValue(kind, value, usedKey);
}

// Changes below the third decimal place go unnoticed.
std::string FloatText(float value) { return fmt::format("{}", std::floor(value * 1000)); }

}  // namespace

namespace HashedPreferences {

void SetInt(const std::string& key, int value) {
  Preferences::SetInt(key, value);
  SaveEncryption(key, "int", std::to_string(value));
}
void SetFloat(const std::string& key, float value) {
  Preferences::SetFloat(key, value);
  // Only floor(value * 1000) is hashed: 1.2345 is checked as 1234, as is any other value that
  // gives the same whole number.
  SaveEncryption(key, "float", FloatText(value));
}
void SetString(const std::string& key, const std::string& value) {
  Preferences::SetText(key, value);
  SaveEncryption(key, "string", value);
}

int GetInt(const std::string& key, int missing) {
  int value = Preferences::GetInt(key);
  // The text must be made exactly as in `SetInt`, or no check value would match.
  return CheckEncryption(key, "int", std::to_string(value)) ? value : missing;
}
float GetFloat(const std::string& key, float missing) {
  float value = Preferences::GetFloat(key);
  return CheckEncryption(key, "float", FloatText(value)) ? value : missing;
}
std::string GetString(const std::string& key, const std::string& missing) {
  std::string value = Preferences::GetText(key);
  return CheckEncryption(key, "string", value) ? value : missing;
}

bool HasKey(const std::string& key) { return Preferences::Has(key); }
void DeleteKey(const std::string& key) {
  // All three entries go together, so that no check value or index outlives its value.
  for (auto& entry : {key, CheckKey(key), UsedKey(key)}) Preferences::Delete(entry);
}

}  // namespace HashedPreferences
