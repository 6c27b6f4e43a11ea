# The fuzzer is a build of its own, with clang and only what reading saves needs. tools/fuzz/fuzz configures it.
add_compile_options(-fsanitize=fuzzer-no-link,address -O1 -gline-tables-only -Wno-undefined-var-template -Wno-unknown-warning-option)
add_link_options(-fsanitize=address)

file(GLOB_RECURSE SOURCES CONFIGURE_DEPENDS src/engine/*.cpp src/serializer/*.cpp)
list(FILTER SOURCES EXCLUDE REGEX "src/engine/app/")
bundle_sources(BUNDLES saving ${CMAKE_SOURCE_DIR}/src ${SOURCES})
add_library(saving STATIC ${BUNDLES})
target_include_directories(saving PUBLIC src)
target_precompile_headers(saving PUBLIC ${PRECOMPILED})
target_link_libraries(saving PUBLIC PkgConfig::PLATFORM CURL::libcurl box2d::box2d nlohmann_json::nlohmann_json
    pthread ${CMAKE_DL_LIBS})

foreach(part engine serializer)
    add_tables(${part}_tables Core ${CMAKE_SOURCE_DIR}/src/${part} ${CMAKE_SOURCE_DIR}/src)
    target_include_directories(${part}_tables PRIVATE src/${part})
    target_link_libraries(${part}_tables PUBLIC saving)
endforeach()
add_tables(save_tables Tests ${CMAKE_SOURCE_DIR}/tests/serializer ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR}/tests)
target_include_directories(save_tables PRIVATE tests/serializer tests)
target_link_libraries(save_tables PUBLIC saving)

add_executable(fuzz_saves tools/fuzz/FuzzSaves.cpp)
target_include_directories(fuzz_saves PRIVATE tests)
target_link_options(fuzz_saves PRIVATE -fsanitize=fuzzer)
target_link_libraries(fuzz_saves save_tables serializer_tables engine_tables saving)
