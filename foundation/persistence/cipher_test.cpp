/*
 * Tests the cipher from the inside out: one block, then a whole archive, then the sealed form, and
 * last the files that rest on it. The first two are given their key, salt and vector, so exact
 * bytes can be expected. Sealing draws fresh random bytes, so its result is judged only by opening
 * it again. The file test needs a running scene, since reading and writing happen on another
 * thread.
 */
#include "foundation/persistence/cipher.h"

#include "engine/headless_scene.h"
#include "foundation/persistence/io_helper.h"

#include <fmt/core.h>
#include <gtest/gtest.h>

using namespace Kelvane;

static std::string Hex(std::string_view bytes) {
    std::string text;
    for (char c : bytes) text += fmt::format("{:02x}", uint8_t(c));
    return text;
}
static std::string Hex(const Block& block) {
    return Hex({reinterpret_cast<const char*>(block.data()), block.size()});
}
static Block FromHex(std::string_view text) {
    Block block;
    // Byte i stands at digits 2 * i and 2 * i + 1, so 64 digits are needed: "2b7e..." gives 0x2b,
    // then 0x7e.
    for (size_t i = 0; i < block.size(); i++)
        block[i] = uint8_t(std::stoi(std::string(text.substr(2 * i, 2)), nullptr, 16));
    return block;
}

// All expected bytes were computed with another implementation.
TEST(Cipher, AgreesWithOthersOnABlock) {
    const Rijndael256 cipher(
        FromHex("2b7e151628aed2a6abf7158809cf4f3c762e7160f38b4da56a784d9045190cfe"));
    const Block plain = FromHex("3243f6a8885a308d313198a2e03707344a4093822299f31d0082efa98ec4e6c8");
    const Block secret = cipher.Encrypt(plain);
    EXPECT_EQ(Hex(secret), "a49e1cebf5ddfbed6b4e10b82dec1f3fdffcf80381ee3e8163e21c74f8618ed3");
    EXPECT_EQ(cipher.Decrypt(secret), plain);
}

TEST(Cipher, AgreesWithOthersOnAnArchive) {
    Block salt, vector;
    // The salt gets 0 to 31 and the vector 32 to 63, so mixing up the two would show.
    for (uint8_t i = 0; i < 32; i++) {
        salt[i] = i;
        vector[i] = 32 + i;
    }
    const std::string archive = Encrypt("mecha", "test pass phrase", salt, vector);
    EXPECT_EQ(Hex(archive), Hex(salt) + Hex(vector) +
                                "9ceb5fee5c16c2ff6560b2127f35e51a0f38dd0825f38d81be51d2071dd4ca82");
    EXPECT_EQ(Decrypt(archive, "test pass phrase"), "mecha");
    // A text that just fills a block takes a second one: 64 bytes of salt and vector, then 64 of
    // blocks. The 5 bytes of "mecha" took one.
    EXPECT_EQ(Encrypt(std::string(32, '\0'), "test pass phrase", salt, vector).size(), 64u + 64);
}

TEST(Cipher, SealsAnewEachTimeAndNoticesEveryChange) {
    const std::string document = "all that a player has won so far, and then some";
    const std::string archive = Seal(document, "phrase");
    EXPECT_NE(archive, Seal(document, "phrase"));
    EXPECT_EQ(Unseal(archive, "phrase"), document);
    EXPECT_THROW(Unseal(archive, "Phrase"), std::runtime_error);
    // One flipped bit at each place covers salt, vector and blocks alike, and the cuts cover each
    // shorter length down to nothing.
    for (size_t i = 0; i < archive.size(); i++) {
        std::string damaged = archive;
        damaged[i] ^= 1;
        EXPECT_THROW(Unseal(damaged, "phrase"), std::runtime_error) << i;
        EXPECT_THROW(Unseal(archive.substr(0, i), "phrase"), std::runtime_error) << i;
    }
}

TEST(EncryptedFile, ComesBackUnderItsPassPhrase) {
    engine::HeadlessScene scene;
    const auto file = ZoDirovu::ConstString::SavePath() / "Notes";
    IOHelper::WriteAsync(file, "the combination of the strongbox", "phrase");
    // The file must be there before it is renamed, or RenameFile would return without a word.
    scene.Frames(2);
    IOHelper::RenameFile(file, "Old notes");
    IOHelper::RenameFile(file, "Nothing is there to be renamed");
    const auto read = IOHelper::ReadAsync(file.parent_path() / "Old notes", "phrase");
    scene.Frames(2);
    EXPECT_EQ(read.await_resume(), "the combination of the strongbox");
}
