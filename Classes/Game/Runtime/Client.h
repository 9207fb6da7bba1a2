#pragma once

#include "Game/Runtime/IClient.h"

#include <atomic>
#include <chrono>
#include <mutex>
#include <span>
#include <thread>
#include <vector>

/// Bytes in the order in which they came, in a buffer of fixed size that goes on at its start. One byte always stays
/// free, so a full ring never looks empty.
class Ring {
public:
    void reset(size_t bytes);
    size_t used() const;
    size_t room() const { return bytes.size() - 1 - used(); }

    /// For the caller that has asked room() or used() before.
    void put(const void* data, size_t length);
    void peek(void* data, size_t length) const;
    void drop(size_t length) { read = (read + length) % bytes.size(); }
    void dropAll() { read = write; }

    /// What can be sent, or received into, in one piece.
    std::span<const char> nextUsed() const;
    std::span<char> nextRoom();
    void filled(size_t length) { write = (write + length) % bytes.size(); }

private:
    std::vector<char> bytes;
    size_t read = 0;
    size_t write = 0;
};

/// One connection: its socket and what waits in both directions. A record travels behind its 16-bit length.
class conn_info {
public:
    int index = 0; // for the log lines

    bool isOpen() const { return socket >= 0; }
    int getSocket() const { return socket; }
    /// A closed slot rests some seconds, so that what still arrives for it meets nobody new.
    bool isFree(int now) const;
    void reinit(int newSocket, size_t sendRing, size_t receiveRing);
    int close();

    int putpack(const void* record, unsigned length);
    bool getpack(void* buffer, unsigned& length);
    /// Both give -1 when the connection is no longer of use.
    int flushdata();
    int recvdata();
    const char* desc() const { return isOpen() ? "no desc" : "Client closed"; }

private:
    int socket = -1;
    int closeTime = 0;
    Ring outgoing;
    Ring incoming;
};

/// Repeats its action until it is stopped.
class Thread {
public:
    virtual ~Thread() = default;
    /// -1 when it runs already.
    int start();
    /// Returns when the running action has ended; -1 when it doesn't run. Never called by the thread itself.
    int stop();

protected:
    virtual void action() = 0;

private:
    std::thread thread;
    std::atomic<bool> isRunning = false;
};

/// Sockets, with one thread that reads and one that writes.
class Client final : public IClient {
public:
    Client(unsigned slots, int sendRingSize, int receiveRingSize);

    bool Startup() override;
    bool Cleanup() override;
    int Shutdown() override;
    void Release() override;
    int ConnectTo(const char* host, unsigned short port, bool flag) override;
    int Disconnect(unsigned slot) override;
    void RegisterMsgFilter(void* userData, Callback callback) override;
    int SendPackToServer(unsigned slot, const void* record, unsigned length) override;
    void* GetPackFromServer(unsigned slot, void* buffer, unsigned& length) override;

    std::chrono::milliseconds longestConnecting { 5000 }; // the picture stands still for as long

private:
    struct ClientReadThread final : Thread {
        explicit ClientReadThread(Client& owner)
            : client(owner)
        {
        }
        void action() override;
        Client& client;
    };
    struct ClientWriteThread final : Thread {
        explicit ClientWriteThread(Client& owner)
            : client(owner)
        {
        }
        void action() override;
        Client& client;
    };

    ~Client() = default;
    void notify(const conn_info& slot, unsigned long event) const;
    int closeSlot(conn_info& slot);
    int takeSlot(int socket);

    std::recursive_mutex mutex; // guards everything below; the callback runs under it
    std::vector<conn_info> slots;
    size_t sendRing;
    size_t receiveRing;
    Callback eventCallback = nullptr;
    void* callbackData = nullptr;

    ClientReadThread readThread { *this };
    ClientWriteThread writeThread { *this };
};

void CreateClient(IClient*& client, unsigned slots, int sendRingSize, int receiveRingSize);
