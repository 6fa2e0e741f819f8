/*
 * Keeps each record in a file of its own, enciphered under a key that lies beside them in ".key".
 * Reading and writing both fetch the key from there, and the name of a record is sealed along with
 * its content. Changes run under one mutex and raise a number for their name, by which a
 * background write finds out that something newer has overtaken it.
 */
#include "runtime/system/EncryptedStore.h"

#include "runtime/events/Background.h"
#include "runtime/system/Files.h"

#include <QFile>
#include <QFileInfo>

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>

namespace runtime {

namespace {
// AES-256 in GCM. A record is a nonce, the enciphered bytes and their seal.
constexpr int KeySize = 32;
constexpr int NonceSize = 12;
constexpr int SealSize = 16;

using Context = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

const unsigned char* in(const QByteArray& bytes)
{
    return reinterpret_cast<const unsigned char*>(bytes.constData());
}

unsigned char* out(QByteArray& bytes)
{
    return reinterpret_cast<unsigned char*>(bytes.data());
}

QByteArray randomBytes(int size)
{
    QByteArray bytes(size, Qt::Uninitialized);
    if (RAND_bytes(out(bytes), size) != 1)
        qFatal("The system has no random numbers");
    return bytes;
}

QByteArray sealed(const QByteArray& record, const QByteArray& key, const QByteArray& name)
{
    const auto nonce = randomBytes(NonceSize);
    QByteArray cipher(record.size(), Qt::Uninitialized);
    QByteArray seal(SealSize, Qt::Uninitialized);
    int size = 0;

    const Context context(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
    EVP_EncryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, in(key), in(nonce));
    // Without an output buffer the name is only authenticated, not stored: a file moved to another
    // name fails its seal when opened.
    EVP_EncryptUpdate(context.get(), nullptr, &size, in(name), int(name.size()));
    EVP_EncryptUpdate(context.get(), out(cipher), &size, in(record), int(record.size()));
    EVP_EncryptFinal_ex(context.get(), out(cipher) + size, &size);
    EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, SealSize, seal.data());
    return nonce + cipher + seal;
}

std::optional<QByteArray> opened(const QByteArray& stored, const QByteArray& key, const QByteArray& name)
{
    // An empty record still takes 28 bytes, 12 of nonce and 16 of seal, so anything shorter can't
    // be one.
    if (stored.size() < NonceSize + SealSize || key.isEmpty())
        return std::nullopt;
    const auto cipher = stored.mid(NonceSize, stored.size() - NonceSize - SealSize);
    auto seal = stored.last(SealSize);
    QByteArray record(cipher.size(), Qt::Uninitialized);
    int size = 0;

    const Context context(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
    EVP_DecryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, in(key), in(stored));
    EVP_DecryptUpdate(context.get(), nullptr, &size, in(name), int(name.size()));
    EVP_DecryptUpdate(context.get(), out(record), &size, in(cipher), int(cipher.size()));
    EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, SealSize, seal.data());
    // The seal is compared only here. Until this succeeds the deciphered bytes prove nothing and
    // must not leave the function.
    if (EVP_DecryptFinal_ex(context.get(), out(record) + size, &size) != 1)
        return std::nullopt;
    return record;
}

std::optional<QByteArray> contentOf(const QString& path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? std::optional(file.readAll()) : std::nullopt;
}
} // namespace

QByteArray EncryptedStore::key() const
{
    const auto file = fileOf(".key");
    const auto known = contentOf(file);
    if (known && known->size() == KeySize)
        return *known;
    // The file is there but can't be opened, perhaps for lack of rights.
    if (!known && QFileInfo::exists(file))
        return {}; // a new one would lock all records for ever

    const auto fresh = randomBytes(KeySize);
    return writeFile(file, fresh) ? fresh : QByteArray();
}

std::optional<QByteArray> EncryptedStore::read(const QString& name) const
{
    const auto stored = contentOf(fileOf(name));
    if (!stored)
        return std::nullopt;
    const auto record = opened(*stored, key(), name.toUtf8());
    if (!record)
        qWarning("EncryptedStore: damaged entry %s", qPrintable(name));
    return record;
}

// Takes no lock itself: callers hold the mutex, so that the number and the file change together.
bool EncryptedStore::put(const QString& name, const QByteArray& record) const
{
    const auto key = this->key();
    return !key.isEmpty() && writeFile(fileOf(name), sealed(record, key, name.toUtf8()));
}

bool EncryptedStore::write(const QString& name, const QByteArray& record)
{
    const std::lock_guard turn(_turns->mutex);
    // Makes every writeLater() still under way for this name outdated.
    ++_turns->latest[name];
    return put(name, record);
}

void EncryptedStore::writeLater(const Owner& owner, const QString& name, std::function<QByteArray()> record,
    std::function<void(bool isWritten)> done)
{
    // Drawn at the call, not when the work runs, so the order of the calls decides. If this gets 4
    // and a write() then makes it 5, the work finds 5 and leaves the file alone.
    const auto number = [&] {
        const std::lock_guard turn(_turns->mutex);
        return ++_turns->latest[name];
    }();
    // The copy of the store shares the turns, so the work may outlive the store it came from.
    const auto work = [store = *this, name, record = std::move(record), number] {
        // Made before the lock is taken, so that a slow record holds up no other writer.
        const auto bytes = record();
        const std::lock_guard turn(store._turns->mutex);
        // An overtaken write counts as done and answers true.
        return store._turns->latest[name] != number || store.put(name, bytes);
    };
    inBackground(owner, work, std::move(done));
}

bool EncryptedStore::remove(const QString& name)
{
    const std::lock_guard turn(_turns->mutex);
    ++_turns->latest[name];
    return QFile::remove(fileOf(name)) || !QFileInfo::exists(fileOf(name));
}

} // namespace runtime
