/*
 * Decodes each picture at most once, on whichever thread asks first, and runs one background
 * thread that does it ahead of need. decodeOnWorker() queues a weak reference, and the worker
 * calls the same finish() that any other thread may call. So a picture wanted before its turn is
 * decoded by whoever wants it, and the worker then finds it done.
 */
#include "engine/picture/Decoding.h"

#include "engine/file/Files.h"

#include <condition_variable>
#include <deque>
#include <thread>
#include <utility>

namespace engine {

Decoding::Decoding(std::string file, std::string content)
    : file(std::move(file))
    , content(std::move(content))
{
}

const std::optional<Image>& Decoding::finish()
{
    std::call_once(once, [this] {
        // Given content is moved out, so the packed bytes are freed as soon as the picture is
        // decoded.
        const std::string data = content.empty() ? files::read(file) : std::exchange(content, {});
        image = decodeImage(bytesOf(data), file);
        done = true;
    });
    return image;
}

namespace {

    class Worker {
    public:
        ~Worker()
        {
            {
                const std::lock_guard lock(mutex);
                ending = true;
            }
            wakeUp.notify_one();
            thread.join();
        }
        void add(std::weak_ptr<Decoding> decoding)
        {
            const std::lock_guard lock(mutex);
            waiting.push_back(std::move(decoding));
            wakeUp.notify_one();
        }

    private:
        void run()
        {
            std::unique_lock lock(mutex);
            while (true) {
                wakeUp.wait(lock, [this] { return ending || !waiting.empty(); });
                if (ending)
                    return;
                const std::weak_ptr<Decoding> next = std::move(waiting.front());
                waiting.pop_front();
                // Unlocked while decoding, so that add() doesn't wait for a whole picture.
                lock.unlock();
                if (const std::shared_ptr<Decoding> decoding = next.lock())
                    decoding->finish();
                lock.lock();
            }
        }

        std::mutex mutex;
        std::condition_variable wakeUp;
        std::deque<std::weak_ptr<Decoding>> waiting;
        bool ending = false;
        // Declared last, since run() starts at once and needs the members above.
        std::thread thread { [this] { run(); } };
    };

} // namespace

void decodeOnWorker(std::weak_ptr<Decoding> decoding)
{
    static Worker worker;
    worker.add(std::move(decoding));
}

} // namespace engine
