/*
 * Encrypts a document with a pass phrase and opens it again. Seal puts a SHA-256 checksum before
 * the document; Encrypt pads both, chains them in blocks of 32 bytes and writes salt and vector
 * ahead of them. Unseal goes the same way back and throws as soon as length, padding or checksum
 * is wrong. The cipher is Rijndael with 256-bit blocks, for which AES with its 128-bit blocks
 * can't stand in. Tables, shifts, iterations and layout are all part of the format: changing one
 * makes existing archives unreadable.
 */
#include "foundation/persistence/cipher.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <openssl/sha.h>
#include <stdexcept>

namespace Kelvane {

// ---- The block cipher

namespace {

// Bytes as polynomials over two elements: products come from the powers of 3.
struct ByteField {
    // Has 255 entries, since the powers of 3 pass through all bytes but 0 and then start again at
    // 1. Zero has no logarithm; its entry means nothing, and whoever looks one up must treat 0
    // apart.
    std::array<uint8_t, 255> power{};
    std::array<uint8_t, 256> logarithm{};
    std::array<uint8_t, 256> substitute{};
    std::array<uint8_t, 256> original{};

    // When the highest bit is shifted out, 0x1b brings the result back into the field: 0x80
    // becomes 0x1b.
    static constexpr uint8_t Doubled(uint8_t x) { return uint8_t(x << 1 ^ (x & 0x80 ? 0x1b : 0)); }

    constexpr ByteField() {
        uint8_t x = 1;
        // Adding x to its double multiplies it by 3: 1, 3, 5 and so on.
        for (int i = 0; i < 255; i++, x ^= Doubled(x)) {
            power[size_t(i)] = x;
            logarithm[x] = uint8_t(i);
        }
        for (int i = 0; i < 256; i++) {
            // The remainder matters for 1 alone, whose logarithm 0 would lead to entry 255, past
            // the end. Zero counts as its own inverse.
            const uint8_t inverse = i ? power[size_t(255 - logarithm[size_t(i)]) % 255] : 0;
            uint8_t mixed = 0x63;
            // For 1 the five rotations add up to 0x1f, so its substitute is 0x63 ^ 0x1f = 0x7c.
            for (int turn = 0; turn < 5; turn++) mixed ^= std::rotl(inverse, turn);
            substitute[size_t(i)] = mixed;
            original[mixed] = uint8_t(i);
        }
    }
    constexpr uint8_t Product(uint8_t a, uint8_t b) const {
        return a && b ? power[size_t(logarithm[a] + logarithm[b]) % 255] : 0;
    }
};
constexpr ByteField k_bytes;

// A block is eight columns of four bytes.
constexpr int k_columns = 8;
// These belong to blocks of eight columns; AES with its four shifts by 0, 1, 2 and 3.
constexpr int k_rowShifts[] = {0, 1, 3, 4};
// Columns past the last wrap around: column 7 moved by 4 is 11, which is column 3.
constexpr size_t At(int row, int column) { return size_t(column % k_columns * 4 + row); }

void Combine(Block& block, const Block& other) {
    for (size_t i = 0; i < block.size(); i++) block[i] ^= other[i];
}

// Multiplies each column with the matrix whose first row is given; each further row is the one
// above, moved on by one.
void MixColumns(Block& block, const std::array<uint8_t, 4>& firstRow) {
    for (int c = 0; c < k_columns; c++) {
        // Collected apart, because each new byte needs all four old ones of its column.
        std::array<uint8_t, 4> mixed{};
        for (int row = 0; row < 4; row++)
            for (int i = 0; i < 4; i++)
                mixed[size_t(row)] ^=
                    k_bytes.Product(firstRow[size_t(i - row + 4) % 4], block[At(i, c)]);
        std::ranges::copy(mixed, &block[At(0, c)]);
    }
}

} // namespace

Rijndael256::Rijndael256(const Block& key) {
    std::array<uint8_t, sizeof(m_roundKeys)> bytes;
    std::ranges::copy(key, bytes.begin());
    uint8_t roundConstant = 1;
    // Each word is the one 32 bytes earlier combined with its predecessor, which is altered at two
    // places: at byte 32 it is rotated, substituted and given the round constant, at 48 only
    // substituted, at 36 left as it is.
    for (size_t i = key.size(); i < bytes.size(); i += 4) {
        std::array<uint8_t, 4> word;
        std::copy_n(&bytes[i - 4], 4, word.begin());
        if (i % 32 == 0) std::ranges::rotate(word, word.begin() + 1);
        if (i % 16 == 0)
            for (uint8_t& byte : word) byte = k_bytes.substitute[byte];
        if (i % 32 == 0) {
            word[0] ^= roundConstant;
            roundConstant = ByteField::Doubled(roundConstant);
        }
        for (size_t b = 0; b < 4; b++) bytes[i + b] = bytes[i + b - 32] ^ word[b];
    }
    std::memcpy(m_roundKeys.data(), bytes.data(), bytes.size());
}

Block Rijndael256::Encrypt(Block block) const {
    Combine(block, m_roundKeys.front());
    for (size_t round = 1; round < m_roundKeys.size(); round++) {
        // The shifted rows read from a copy, as the block's own bytes are already being replaced.
        const Block before = block;
        for (int row = 0; row < 4; row++)
            for (int c = 0; c < k_columns; c++)
                block[At(row, c)] = k_bytes.substitute[before[At(row, c + k_rowShifts[row])]];
        // The last round doesn't mix, and Decrypt leaves out the same step.
        if (round + 1 < m_roundKeys.size()) MixColumns(block, {2, 3, 1, 1});
        Combine(block, m_roundKeys[round]);
    }
    return block;
}

// Undoes the steps of Encrypt from the last round to the first, with the round keys in reverse.
Block Rijndael256::Decrypt(Block block) const {
    for (size_t round = m_roundKeys.size() - 1; round > 0; round--) {
        Combine(block, m_roundKeys[round]);
        // The inverse of the matrix used for encrypting; its first row times that one's first
        // column gives 28 ^ 11 ^ 13 ^ 27 = 1.
        if (round + 1 < m_roundKeys.size()) MixColumns(block, {14, 11, 13, 9});
        const Block before = block;
        for (int row = 0; row < 4; row++)
            for (int c = 0; c < k_columns; c++)
                block[At(row, c + k_rowShifts[row])] = k_bytes.original[before[At(row, c)]];
    }
    Combine(block, m_roundKeys.front());
    return block;
}

// ---- Archives

static constexpr size_t k_blockSize = sizeof(Block);

// Doesn't check the range: callers have to make sure that 32 bytes follow the offset.
static Block BlockAt(std::string_view bytes, size_t offset) {
    Block block;
    std::memcpy(block.data(), bytes.data() + offset, k_blockSize);
    return block;
}
static void Append(std::string& bytes, const Block& block) {
    bytes.append(reinterpret_cast<const char*>(block.data()), k_blockSize);
}

static Rijndael256 CipherFor(std::string_view passPhrase, const Block& salt) {
    static constexpr int k_iterations = 1000;
    Block key;
    if (!PKCS5_PBKDF2_HMAC_SHA1(passPhrase.data(), int(passPhrase.size()), salt.data(),
                                int(salt.size()), k_iterations, int(key.size()), key.data()))
        throw std::runtime_error("no key could be derived");
    return Rijndael256(key);
}

std::string Encrypt(std::string_view plain, std::string_view passPhrase, const Block& salt,
                    const Block& vector) {
    const Rijndael256 cipher = CipherFor(passPhrase, salt);
    // Runs from 1 to 32: 70 bytes get 26 more, and 64 get a whole block, so that there is a last
    // byte to tell the length.
    const size_t padding = k_blockSize - plain.size() % k_blockSize; // each byte of it tells this
    const std::string padded = std::string(plain) + std::string(padding, char(padding));

    std::string archive;
    Append(archive, salt);
    Append(archive, vector);
    Block last = vector;
    for (size_t offset = 0; offset < padded.size(); offset += k_blockSize) {
        // Each block is combined with the encrypted one before it, the first with the vector, so
        // equal blocks don't look equal in the archive.
        Combine(last, BlockAt(padded, offset));
        last = cipher.Encrypt(last);
        Append(archive, last);
    }
    return archive;
}

std::string Decrypt(std::string_view archive, std::string_view passPhrase) {
    // Salt, vector and at least one block, as even an empty text is padded to one. This also
    // ensures that the plain text below has a last byte.
    if (archive.size() < 3 * k_blockSize || archive.size() % k_blockSize)
        throw std::runtime_error("its length is wrong");
    const Rijndael256 cipher = CipherFor(passPhrase, BlockAt(archive, 0));

    std::string plain;
    for (size_t offset = 2 * k_blockSize; offset < archive.size(); offset += k_blockSize) {
        Block block = cipher.Decrypt(BlockAt(archive, offset));
        // The encrypted block before this one; for the first, at offset 64, that is the vector at
        // 32.
        Combine(block, BlockAt(archive, offset - k_blockSize));
        Append(plain, block);
    }
    const auto padding = size_t(uint8_t(plain.back()));
    // The upper limit keeps the subtraction from going below zero. A wrong phrase can still end in
    // a fitting byte by chance, which is why Unseal compares a checksum as well.
    if (padding == 0 || padding > k_blockSize ||
        plain.find_first_not_of(plain.back(), plain.size() - padding) != plain.npos)
        throw std::runtime_error("its end is damaged, or the pass phrase is another one");
    plain.resize(plain.size() - padding);
    return plain;
}

static std::string Checksum(std::string_view document) {
    Block sum;
    SHA256(reinterpret_cast<const uint8_t*>(document.data()), document.size(), sum.data());
    std::string bytes;
    Append(bytes, sum);
    return bytes;
}

std::string Seal(std::string_view document, std::string_view passPhrase) {
    std::array<Block, 2> random;
    // Fills both blocks in one go, the salt and the vector, so the same document gives a different
    // archive each time.
    if (RAND_bytes(random[0].data(), sizeof(random)) != 1)
        throw std::runtime_error("there are no random bytes");
    return Encrypt(Checksum(document) + std::string(document), passPhrase, random[0], random[1]);
}

std::string Unseal(std::string_view archive, std::string_view passPhrase) {
    const std::string plain = Decrypt(archive, passPhrase);
    // The length comes first, because taking the part after the checksum would throw another error
    // on a shorter text. Exactly 32 bytes are an empty document.
    if (plain.size() < k_blockSize || Checksum(std::string_view(plain).substr(k_blockSize)) !=
                                          std::string_view(plain).substr(0, k_blockSize))
        throw std::runtime_error("its checksum is wrong");
    return plain.substr(k_blockSize);
}

} // namespace Kelvane
