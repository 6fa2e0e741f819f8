/*
 * Gives out large images on memory that earlier images have left, to save fresh allocations.
 * reusedImage() takes a block from one list shared by all threads, and QImage calls giveBack()
 * with it once the last copy of the image is gone. A lock guards the list, so that may happen on
 * another thread.
 */
#include "runtime/views/ReusedImage.h"

#include <algorithm>
#include <memory>
#include <mutex>
#include <vector>

namespace runtime {
namespace {

constexpr std::size_t Smallest = 256 * 1024; // the system is quick with less
constexpr std::size_t MostKept = 48 * 1024 * 1024;

struct Memory {
    std::size_t size;
    std::unique_ptr<uchar[]> bytes;
};

class FreeMemory {
public:
    static FreeMemory& shared()
    {
        static auto* all = new FreeMemory; // workers may still use it at the end
        return *all;
    }
    Memory take(std::size_t size)
    {
        {
            const std::lock_guard lock(_oneAtATime);
            // For 1 MB a block of 2 MB will do, one of 3 MB won't.
            const auto fits = [size](const Memory& memory) {
                return memory.size >= size && memory.size / 2 <= size;
            };
            const auto place = std::find_if(_latestLast.rbegin(), _latestLast.rend(), fits);
            if (place != _latestLast.rend()) {
                auto memory = std::move(*place);
                // base() points one further on than the reverse iterator, so next() comes first.
                _latestLast.erase(std::next(place).base());
                return memory;
            }
        }
        // Allocated outside the lock, and without (), which would zero it all.
        return { size, std::unique_ptr<uchar[]>(new uchar[size]) };
    }
    void giveBack(Memory memory)
    {
        const std::lock_guard lock(_oneAtATime);
        _latestLast.push_back(std::move(memory));
        std::size_t kept = 0;
        // With blocks of 20 MB the newest two stay: the third makes 60 and goes, with all older
        // ones.
        const auto tooMuch = std::find_if(_latestLast.rbegin(), _latestLast.rend(),
            [&](const Memory& each) { return (kept += each.size) > MostKept; });
        _latestLast.erase(_latestLast.begin(), tooMuch.base());
    }

private:
    std::mutex _oneAtATime;
    std::vector<Memory> _latestLast;
};

void giveBack(void* memory)
{
    const std::unique_ptr<Memory> owned(static_cast<Memory*>(memory));
    FreeMemory::shared().giveBack(std::move(*owned));
}

} // namespace

QImage reusedImage(QSize size, QImage::Format format)
{
    // Lines are filled up to 32 bits: three pixels of 24 bits are 72 bits, which makes 12 bytes.
    const auto line
        = (std::size_t(size.width()) * std::size_t(QImage::toPixelFormat(format).bitsPerPixel()) + 31) / 32
        * 4;
    const auto bytes = line * std::size_t(size.height());
    if (size.isEmpty() || bytes < Smallest)
        return QImage(size, format);
    auto* memory = new Memory(FreeMemory::shared().take(bytes));
    return QImage(
        memory->bytes.get(), size.width(), size.height(), qsizetype(line), format, giveBack, memory);
}

} // namespace runtime
