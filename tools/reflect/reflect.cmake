# add_tables(TARGET MODULE FOLDER [INCLUDE_FOLDER...]): an object library with the tables of all headers below the folder.
function(add_tables target module folder)
    file(GLOB_RECURSE headers CONFIGURE_DEPENDS ${folder}/*.h)
    set(output ${CMAKE_BINARY_DIR}/tables/${target})
    bundle(names files ${folder} ${headers})
    set(sources)
    set(list)
    foreach(name ${names})
        list(APPEND sources ${output}/${name}.cpp)
        list(JOIN files_${name} " " text)
        string(APPEND list "${name} ${text}\n")
    endforeach()
    # The generator reads from this list which header's tables go where. A renamed or deleted header changes it too.
    file(CONFIGURE OUTPUT ${output}.headers CONTENT "${list}" @ONLY)
    add_custom_command(
        OUTPUT ${sources}
        COMMAND /usr/bin/python3 ${CMAKE_SOURCE_DIR}/tools/reflect/reflect.py ${output} ${module} ${folder} ${ARGN}
        DEPENDS ${headers} ${output}.headers ${CMAKE_SOURCE_DIR}/tools/reflect/reflect.py
        COMMENT "Reading the headers in ${folder}"
        VERBATIM)
    add_library(${target} OBJECT ${sources})
    target_compile_options(${target} PRIVATE -O1)  # data: nothing in it needs to be fast, but it is half of a build
endfunction()
