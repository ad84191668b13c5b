#pragma once
#include <cstdint>
#include <filesystem>
#include <initializer_list>
#include <map>
#include <stdexcept>
#include <string>
#include <variant>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace Backend {

// Thrown for a file that holds no database, or a broken one.
struct DamagedDatabase : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// What the online services remember, in one file. Values reach a statement only through its question marks.
class Database {
public:
    using Value = std::variant<std::nullptr_t, int64_t, double, std::string>;

    class Row {
    public:
        explicit Row(std::vector<Value> values) : values_(std::move(values)) {}
        std::string Text(size_t column) const;  // "" when there is none
        int64_t Number(size_t column) const;    // 0 when there is none

    private:
        std::vector<Value> values_;
    };

    // Whether other programs may use the file meanwhile. The game keeps its own to itself.
    static inline bool IsShared = false;

    explicit Database(const std::filesystem::path& file);
    ~Database();
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    std::vector<Row> Ask(const std::string& statement, std::initializer_list<Value> values = {});
    void Execute(const char* statements);  // several, without values
    int64_t LastId() const;

    // Everything between the two ends lasts together or not at all.
    class Step {
    public:
        explicit Step(Database& database);
        ~Step();
        void Keep();

    private:
        Database& database_;
        const int changesBefore_;
        bool kept_ = false;
    };

private:
    [[noreturn]] void Fail(const std::string& what) const;

    bool IsDiskFull() const;

    std::filesystem::path folder_;
    sqlite3* handle_ = nullptr;
    std::map<std::string, sqlite3_stmt*> statements_;
};

}
