/*
 * Copies the bytes of the game library's writable variables out of memory, so that two copies can
 * be compared by name. The symbol table is read from the library's file, because it also lists
 * variables local to a source file; the load address then leads from each symbol to its living
 * bytes. Names are made readable first, since the filter for constants works on the readable form.
 */
#include "tests/support/Statics.h"

#include <algorithm>
#include <cstring>
#include <cxxabi.h>
#include <dlfcn.h>
#include <elf.h>
#include <fstream>
#include <iterator>
#include <link.h>
#include <memory>
#include <regex>
#include <span>

namespace {

struct Library {
    std::string file;
    uintptr_t start = 0; // where it lies in memory
};

Library findLibrary()
{
    Library found;
    // Returning 1 ends the walk over the loaded objects, so the first match is kept.
    const auto look = [](dl_phdr_info* info, size_t, void* result) {
        if (!std::strstr(info->dlpi_name, "libgame"))
            return 0;
        *static_cast<Library*>(result) = { info->dlpi_name, info->dlpi_addr };
        return 1;
    };
    dl_iterate_phdr(look, &found);
    return found;
}

/// The same from every compiler: some number the parts of a variable, and some mark what holds a std::string.
std::string readable(const char* mangled)
{
    static const std::regex kMark(R"(\[abi:\w+\])");
    // Cuts a number that follows a dot: _ZZ4stepvE5count.0 becomes step()::count. A name that
    // cannot be demangled, such as a plain C one, is returned as cut.
    const std::string name(mangled, std::strcspn(mangled, "."));
    int status = 0;
    const std::unique_ptr<char, decltype(&std::free)> plain(
        abi::__cxa_demangle(name.c_str(), nullptr, nullptr, &status), &std::free);
    return status == 0 ? std::regex_replace(plain.get(), kMark, "") : name;
}

/// Set once, whatever is played.
bool isConstant(const std::string& name)
{
    // Leaves out kNames and Panel::kNames, but not token: the k must begin a word, with a capital
    // after it.
    static const std::regex kConstant(R"((^|\W)(engine::|guard variable)|\bk[A-Z]\w*$)");
    return std::regex_search(name, kConstant);
}

/// Reads the parts of the library's file.
struct Image {
    std::string bytes;

    template <class Entry> std::span<const Entry> list(size_t offset, size_t count) const
    {
        // Only a view into bytes, valid as long as the Image lives.
        return { reinterpret_cast<const Entry*>(bytes.data() + offset), count };
    }
};

} // namespace

std::map<std::string, std::string> copyStatics()
{
    const Library library = findLibrary();
    std::ifstream stream(library.file, std::ios::binary);
    const Image image { { std::istreambuf_iterator<char>(stream), {} } };
    const ElfW(Ehdr)& head = image.list<ElfW(Ehdr)>(0, 1)[0];
    const auto sections = image.list<ElfW(Shdr)>(head.e_shoff, head.e_shnum);
    const auto table = std::ranges::find(sections, ElfW(Word) { SHT_SYMTAB }, &ElfW(Shdr)::sh_type);
    const char* names = image.bytes.data() + sections[table->sh_link].sh_offset;

    std::map<std::string, std::string> statics;
    std::string source; // of the local symbols that follow
    for (const ElfW(Sym) & symbol : image.list<ElfW(Sym)>(table->sh_offset, table->sh_size / sizeof(ElfW(Sym)))) {
        const int type = ELF64_ST_TYPE(symbol.st_info);
        if (type == STT_FILE)
            source = names + symbol.st_name;
        // The index is compared first: reserved section numbers lie beyond the table and must not
        // be looked up in it.
        if (type != STT_OBJECT || symbol.st_shndx >= head.e_shnum || !(sections[symbol.st_shndx].sh_flags & SHF_WRITE))
            continue;
        const char* mangled = names + symbol.st_name;
        std::string name = readable(mangled);
        if (isConstant(name))
            continue;
        const void* place = reinterpret_cast<const void*>(library.start + symbol.st_value);
        // Two source files may each have a local variable of the same name, so the source goes in
        // front.
        if (ELF64_ST_BIND(symbol.st_info) == STB_LOCAL)
            name = source + " " + name;
        else if (const void* shared = dlsym(RTLD_DEFAULT, mangled))
            place = shared; // one that the tests name lies in their program, on some processors
        // Variables that still share a name are joined in the order of the symbol table.
        statics[name].append(static_cast<const char*>(place), symbol.st_size);
    }
    return statics;
}
