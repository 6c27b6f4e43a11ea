#include "engine/device/DesktopFileServices.h"

#include <unistd.h>

#include <atomic>
#include <ios>
#include <nlohmann/json.hpp>
#include <thread>

namespace Engine {
namespace {

using nlohmann::json;

constexpr std::chrono::seconds kPatienceWithHost(10);

/// The files of an app that runs as another program.
class RemoteFiles : public FileService {
public:
    using Paths = std::vector<std::string>;

    explicit RemoteFiles(std::shared_ptr<LocalSocket> socket) : _socket(std::move(socket)) {
        _socket->SetPatience(kPatienceWithHost);
    }

    std::unique_ptr<FileStream> CreateFile(const std::string& path) override { return Open("create", path); }
    std::unique_ptr<FileStream> OpenFile(const std::string& path) override { return Open("open", path); }
    bool Exists(const std::string& path) override { return Ask<bool>({{"call", "exists"}, {"path", path}}); }
    void Delete(const std::string& path) override { Ask<bool>({{"call", "delete"}, {"path", path}}); }
    void CreateFolder(const std::string& path) override { Ask<bool>({{"call", "folder"}, {"path", path}}); }
    Paths ListFiles(const std::string& folder, const std::string& filter, Levels levels) override {
        return Ask<Paths>({{"call", "files"}, {"path", folder}, {"filter", filter}, {"deep", levels == Levels::All}});
    }
    Paths ListFolders(const std::string& folder, const std::string& filter, Levels levels) override {
        return Ask<Paths>({{"call", "folders"}, {"path", folder}, {"filter", filter}, {"deep", levels == Levels::All}});
    }
    int64_t GetLastModified(const std::string& path) override {
        return Ask<int64_t>({{"call", "time"}, {"path", path}});
    }

private:
    std::unique_ptr<FileStream> Open(const char* call, const std::string& path) {
        struct Handed {
            int file = -1;
            ~Handed() {
                if (file >= 0) close(file);
            }
        } handed;
        Ask<bool>({{"call", call}, {"path", path}}, &handed.file);
        if (handed.file < 0) throw std::ios_base::failure("The other app gives no file for " + path);
        return std::make_unique<FileStream>(handed.file, path);
    }

    template <class Answer>
    Answer Ask(const json& request, int* file = nullptr) {
        const std::lock_guard guard(_lock);
        std::string refusal;
        try {
            _socket->Send(request.dump());
            const LocalSocket::Message message = _socket->Receive();
            if (file)
                *file = message.file;
            else if (message.file >= 0)
                close(message.file);
            const json answer = json::parse(message.text);
            if (!answer.contains("error")) return answer.at("answer").get<Answer>();
            refusal = answer["error"];
        } catch (const std::exception& error) {
            // An answer that comes late would be taken for the next one.
            _socket->End();
            throw std::ios_base::failure(error.what());
        }
        throw std::ios_base::failure(refusal);
    }

    std::mutex _lock;  // one question at a time
    std::shared_ptr<LocalSocket> _socket;
};

class DesktopBinding : public ServiceBinding {
public:
    DesktopBinding(LocalSocket socket, ServiceListener& listener)
        : _socket(std::make_shared<LocalSocket>(std::move(socket))), _thread([this, &listener] { Listen(listener); }) {}
    ~DesktopBinding() override {
        _isDropped = true;
        _socket->End();
        _thread.join();
    }

private:
    void Listen(ServiceListener& listener) {
        try {
            const std::string greeting = _socket->Receive().text;
            if (_isDropped) return;
            if (greeting == "files")
                listener.Connected(std::make_shared<RemoteFiles>(_socket));
            else
                listener.NullBinding();
            _socket->WaitForEnd();
        } catch (const std::ios_base::failure&) {
            // It has ended before it said anything.
        }
        if (!_isDropped) listener.Died();
    }

    std::shared_ptr<LocalSocket> _socket;
    std::atomic<bool> _isDropped = false;
    std::thread _thread;  // begins when everything above is there
};

}  // namespace

void DesktopFileServices::Start(const std::string& package, const std::string& folder) {
    Files::CreateFolder(_folder);
    _hosts[package] = nullptr;
    _hosts[package] = std::make_unique<FileServiceHost>(Files::Join({_folder, package}), folder);
}

std::vector<std::string> DesktopFileServices::GetPackages() const {
    std::vector<std::string> packages;
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator(_folder, error))
        // An app that was killed has left its socket behind.
        if (LocalSocket::Connect(entry.path())) packages.push_back(entry.path().filename());
    std::sort(packages.begin(), packages.end());
    return packages;
}

std::unique_ptr<ServiceBinding> DesktopFileServices::Bind(const std::string& package, ServiceListener& listener) const {
    std::optional<LocalSocket> socket = LocalSocket::Connect(Files::Join({_folder, package}));
    return socket ? std::make_unique<DesktopBinding>(std::move(*socket), listener) : nullptr;
}

}  // namespace Engine
