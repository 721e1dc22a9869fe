#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace Kelvane {

using Block = std::array<uint8_t, 32>;

// Rijndael with blocks and keys of 256 bits. It is no AES, whose blocks have 128, and so in none of
// the usual libraries.
class Rijndael256 {
public:
    explicit Rijndael256(const Block& key);
    Block Encrypt(Block block) const;
    Block Decrypt(Block block) const;

private:
    std::array<Block, 15> m_roundKeys;
};

// A text under a pass phrase: 32 bytes of salt, 32 of initialisation vector, then the chained
// blocks.
std::string Encrypt(std::string_view plain, std::string_view passPhrase, const Block& salt,
                    const Block& vector);
std::string Decrypt(std::string_view archive, std::string_view passPhrase);

// The same with fresh random bytes and a checksum inside. What was damaged, cut or sealed under
// another phrase is refused.
std::string Seal(std::string_view document, std::string_view passPhrase);
std::string Unseal(std::string_view archive, std::string_view passPhrase);

} // namespace Kelvane
